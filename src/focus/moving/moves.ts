// Where an arrow leads. First what the element names, then what lies in that direction in the innermost container
// around it, then that container's own names, and so on outwards.

import { focusTarget, getCurrentTarget, leaveEmptyPage } from '../focus'
import { BLOCKED, nodeByFocusKey } from '../focusKeys'
import { type Container, containersAround, type Direction, type FocusKeys, type Target } from '../nodes'
import { findEntryTarget, findEntryTargetIn, focusNodesIn, nearestFocusNode } from './entering'
import { rectInWindow } from './position'

export function moveFocus(direction: Direction, repeatGap?: number): void {
  const from = getCurrentTarget()
  const to = from && destination(from, direction)
  if (!from) leaveEmptyPage()
  else if (to && repeatGap !== undefined && entersMenu(from, to)) return
  else if (to) focusTarget(to, { repeatGap })
  // A wheel may have scrolled it away: then the viewer sees at least where the focus is.
  else if (!isInWindow(from.element)) focusTarget(from)
}

/** A held key stops at the edge of the page: only a fresh press goes on into one of these. */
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

/** Only for a move that is then made: on the way, lists draw and a guide turns its page. */
function destination(from: Target, direction: Direction): Target | undefined {
  const around = containersAround(from.element)
  const named = follow(from.findNextFocus?.(direction) ?? from.next[direction], around, from, direction)
  if (named) return named === BLOCKED ? undefined : named
  let inside: HTMLElement = from.element
  for (const container of around) {
    const next = container.cells
      ? throughCells(container, inside, from, direction)
      : among(container.element, inside, from, direction)
    if (next) return next
    if (container.traps[direction]) return undefined
    const named = follow(container.next[direction], [], from, direction)
    if (named) return named === BLOCKED ? undefined : named
    if (container.layer) return undefined
    inside = container.element
  }
  return among(document.body, inside, from, direction)
}

// The next cell may hold the key that is asked for without being drawn yet: then it is drawn first.
function follow(
  keys: FocusKeys | undefined,
  lists: readonly Container[],
  from: Target,
  direction: Direction,
): Target | typeof BLOCKED | undefined {
  if (keys === undefined) return undefined
  const names = typeof keys === 'string' ? [keys] : keys
  const held = () => {
    for (const name of names) {
      if (name === BLOCKED) return BLOCKED
      const holder = nodeByFocusKey(name)
      // An element that names itself keeps the focus.
      if (holder === from) return BLOCKED
      const target = holder && findEntryTarget(holder, 'now', { from: from.element, direction })
      if (target && target !== from) return target
    }
    return undefined
  }
  const found = held()
  if (found) return found
  for (const { cells } of lists) {
    const place = cells?.placeOf(from.element)
    const index = place && cells?.neighbour(place.index, direction)
    if (index === undefined || !cells?.draw(index, 'now')) continue
    return held()
  }
  return undefined
}

function among(scope: HTMLElement, inside: HTMLElement, from: Target, direction: Direction): Target | undefined {
  const way = { from: from.element, direction }
  const unit = nearestFocusNode(focusNodesIn(scope, inside), way)
  return unit && findEntryTarget(unit, 'now', way)
}

function throughCells(list: Container, inside: HTMLElement, from: Target, direction: Direction): Target | undefined {
  const { cells } = list
  const place = cells?.placeOf(from.element)
  if (!cells || !place) return among(list.element, inside, from, direction)
  const cell = cells.draw(place.index, 'now')
  const beside = cell && cell !== inside && among(cell, inside, from, direction)
  if (beside) return beside
  let at = place.index
  for (let next = cells.neighbour(at, direction); next !== undefined; next = cells.neighbour(at, direction)) {
    if (next === at) return from
    at = next
    const cell = cells.draw(at, 'now')
    const target = cell && findEntryTargetIn(cell, 'now', { from: from.element, direction })
    if (target) return target
  }
  for (const edge of cells.edges()) {
    const target = !edge.contains(inside) && among(edge, inside, from, direction)
    if (target) return target
  }
  // The last row may still be on its way: a quick arrow doesn't pass it.
  return from.isPlaceholder && direction === 'down' ? from : undefined
}
