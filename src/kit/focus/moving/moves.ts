// Finds where an arrow key leads: first by the focus keys that the element names, then from the innermost container
// outwards.

import { focusTarget, getCurrentTarget, recoverFocus } from '../focus'
import { BLOCKED_DIRECTION, nodeByFocusKey } from '../focusKeys'
import { type Container, containersAround, type Direction, type FocusKeys, type Target } from '../nodes'
import { rectInWindow } from './elementOffsets'
import { findEntryTarget, findEntryTargetIn, focusNodeInDirection, focusNodesIn } from './entering'

export function moveFocus(direction: Direction, repeatGap?: number): void {
  const from = getCurrentTarget()
  const to = from && findDestination(from, direction)
  if (!from) recoverFocus()
  else if (to && repeatGap !== undefined && entersMenu(from, to)) return
  else if (to) focusTarget(to, { repeatGap })
  // The mouse wheel may have scrolled the focused element out of view. An arrow that leads nowhere brings it back.
  else if (!isInWindow(from.element)) focusTarget(from)
}

/** Focus keys of the menus, which a held arrow doesn't enter. */
const MENUS = ['side-menu', 'top-menu', 'menu-bottom']

const entersMenu = (from: Target, to: Target) =>
  MENUS.some(key => {
    const menu = nodeByFocusKey(key)?.element
    return menu?.contains(to.element) && !menu.contains(from.element)
  })

function isInWindow(element: HTMLElement): boolean {
  const { left, top, right, bottom } = rectInWindow(element)
  return right > 0 && bottom > 0 && left < window.innerWidth && top < window.innerHeight
}

/** Has side effects, such as rendering list cells or turning the page of the programme guide. */
function findDestination(from: Target, direction: Direction): Target | undefined {
  const containers = containersAround(from.element)
  const named = followKeys(from.findNextFocus?.(direction) ?? from.next[direction], containers, from, direction)
  if (named) return named === BLOCKED_DIRECTION ? undefined : named
  let inner: HTMLElement = from.element
  for (const container of containers) {
    const next = container.cells
      ? moveThroughList(container, inner, from, direction)
      : findNearestIn(container.element, inner, from, direction)
    if (next) return next
    if (container.traps[direction]) return undefined
    const named = followKeys(container.next[direction], [], from, direction)
    if (named) return named === BLOCKED_DIRECTION ? undefined : named
    if (container.layer) return undefined
    inner = container.element
  }
  return findNearestIn(document.body, inner, from, direction)
}

function followKeys(
  keys: FocusKeys | undefined,
  lists: readonly Container[],
  from: Target,
  direction: Direction,
): Target | typeof BLOCKED_DIRECTION | undefined {
  if (keys === undefined) return undefined
  const names = typeof keys === 'string' ? [keys] : keys
  const findHolder = () => {
    for (const name of names) {
      if (name === BLOCKED_DIRECTION) return BLOCKED_DIRECTION
      const holder = nodeByFocusKey(name)
      // If the key belongs to `from` itself, the focus stays there.
      if (holder === from) return BLOCKED_DIRECTION
      const target = holder && findEntryTarget(holder, 'now', { from: from.element, direction })
      if (target && target !== from) return target
    }
    return undefined
  }
  const found = findHolder()
  if (found) return found
  // The element with one of the keys may be in a list cell that isn't rendered yet. So the next cell is rendered, and
  // the keys are looked up again.
  for (const { cells } of lists) {
    const current = cells?.cellOf(from.element)
    const index = current && cells?.neighbour(current.index, direction)
    if (index === undefined || !cells?.renderCell(index, 'now')) continue
    return findHolder()
  }
  return undefined
}

function findNearestIn(
  scope: HTMLElement,
  without: HTMLElement,
  from: Target,
  direction: Direction,
): Target | undefined {
  const origin = { from: from.element, direction }
  const node = focusNodeInDirection(focusNodesIn(scope, without), origin)
  return node && findEntryTarget(node, 'now', origin)
}

function moveThroughList(list: Container, inner: HTMLElement, from: Target, direction: Direction): Target | undefined {
  const { cells } = list
  const current = cells?.cellOf(from.element)
  if (!cells || !current) return findNearestIn(list.element, inner, from, direction)
  const cell = cells.renderCell(current.index, 'now')
  const inSameCell = cell && cell !== inner && findNearestIn(cell, inner, from, direction)
  if (inSameCell) return inSameCell
  let index = current.index
  for (let next = cells.neighbour(index, direction); next !== undefined; next = cells.neighbour(index, direction)) {
    if (next === index) return from
    index = next
    const cell = cells.renderCell(index, 'now')
    const target = cell && findEntryTargetIn(cell, 'now', { from: from.element, direction })
    if (target) return target
  }
  for (const edge of cells.headerAndFooter()) {
    const target = !edge.contains(inner) && findNearestIn(edge, inner, from, direction)
    if (target) return target
  }
  // While a placeholder has the focus, rows may still be loading. Down waits for them, instead of moving past them.
  return from.isPlaceholder && direction === 'down' ? from : undefined
}
