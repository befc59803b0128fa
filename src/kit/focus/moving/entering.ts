// Finds the element that gets the focus, for example in a container that the focus enters.
import { nodeByFocusKey } from '../focusKeys'
import {
  BACKGROUND,
  type Direction,
  FOCUSABLE_ATTRIBUTE,
  type FocusMemory,
  type FocusNode,
  focusLayerOf,
  isFocusableNow,
  isReachable,
  type ListCells,
  nodeOf,
  type RenderTiming,
  type Target,
} from '../nodes'
import { type OriginCache, rectInWindow } from './elementOffsets'
import { nearestInDirection, type Rect } from './nearest'

/** The element that the focus leaves, and the arrow key. */
export type FocusOrigin = { from: HTMLElement; direction: Direction }

export function findEntryTarget(node: FocusNode, when: RenderTiming, origin?: FocusOrigin): Target | undefined {
  if (node.kind === 'target') return node
  for (const key of node.destinations ?? []) {
    const holder = nodeByFocusKey(key)
    const found = holder && holder !== node && findEntryTarget(holder, when)
    if (found) return found
  }
  const remembered = node.lastFocus && !node.forgetsFocus && findRememberedTarget(node.lastFocus, when, true)
  if (remembered && node.element.contains(remembered.element)) return remembered
  if (!node.cells) return findEntryTargetIn(node.element, when, origin)
  const index = node.cells.entry(origin?.direction)
  if (index !== undefined) {
    const cell = node.cells.renderCell(index, when)
    const found = cell && findEntryTargetIn(cell, when, origin)
    if (found || !cell) return found
  }
  return enterOneOf(nodesInView(node.element), when, origin) ?? findEntryTargetIn(node.element, when, origin)
}

export const findEntryTargetIn = (scope: HTMLElement, when: RenderTiming, origin?: FocusOrigin): Target | undefined =>
  enterOneOf(focusNodesIn(scope), when, origin)

function enterOneOf(nodes: readonly FocusNode[], when: RenderTiming, origin?: FocusOrigin): Target | undefined {
  const [first] = nodes
  if (!first) return undefined
  const chosen = nodes.length > 1 ? ((origin && focusNodeInDirection(nodes, origin)) ?? nodes.find(hasSize)) : first
  return findEntryTarget(chosen ?? first, when, origin)
}

/** Searches from the top, also in lists that are scrolled down and don't render their first cells. */
export function findTopTarget(scope: HTMLElement): Target | undefined {
  for (const node of focusNodesIn(scope)) {
    const found = node.kind === 'container' && node.cells ? findTopOfList(node.cells) : findEntryTarget(node, 'now')
    if (found) return found
  }
  return undefined
}

function findTopOfList(cells: ListCells): Target | undefined {
  const header = cells.headerAndFooter().find(edge => edge.dataset.edge === 'start')
  const inHeader = header && findTopTarget(header)
  if (inHeader) return inHeader
  for (let index = 0; ; index++) {
    const cell = cells.renderCell(index, 'now')
    const found = cell && findTopTarget(cell)
    if (found || !cell) return found
  }
}

/** Searches first what is closest to the rectangle of an element that is gone. */
export function findClosestTarget(scope: HTMLElement, lastRect: Rect | undefined): Target | undefined {
  if (!lastRect) return findEntryTargetIn(scope, 'soon')
  const candidates = focusNodesIn(scope)
    .filter(hasSize)
    .map(node => ({ node, distance: distance(rectInWindow(node.element), lastRect) }))
  candidates.sort((one, other) => one.distance - other.distance)
  for (const { node } of candidates) {
    const found = findEntryTarget(node, 'soon')
    if (found) return found
  }
  return undefined
}

// Vertical distance counts four times, which favours elements in the same row.
const distance = (a: Rect, b: Rect) =>
  Math.abs(a.left + a.right - b.left - b.right) + 4 * Math.abs(a.top + a.bottom - b.top - b.bottom)

const hasSize = ({ element }: FocusNode) => element.offsetWidth > 0 && element.offsetHeight > 0

export function focusNodeInDirection(nodes: readonly FocusNode[], origin: FocusOrigin): FocusNode | undefined {
  const origins: OriginCache = new Map()
  const candidates = nodes.filter(hasSize).map(node => ({ node, rect: rectInWindow(node.element, origins) }))
  return candidates.length > 0
    ? nearestInDirection(rectInWindow(origin.from, origins), origin.direction, candidates)?.node
    : undefined
}

/** The focus nodes inside an element. A list, or a group with `destinations`, counts as one node. */
export function focusNodesIn(scope: HTMLElement, without?: Element): FocusNode[] {
  const nodes = new Set<FocusNode>()
  // An element in the background, which is skipped as a whole.
  let covered: Element | undefined
  for (const element of scope.querySelectorAll(`[${FOCUSABLE_ATTRIBUTE}]`)) {
    if (without?.contains(element) || covered?.contains(element)) continue
    let candidate = nodeOf(element)
    for (let outer = element.parentElement; candidate && outer && outer !== scope; outer = outer.parentElement) {
      if (outer.hasAttribute(BACKGROUND)) {
        candidate = undefined
        covered = outer
      }
      const node = nodeOf(outer)
      if (candidate && node?.kind === 'container' && (node.cells || node.destinations)) candidate = node
    }
    if (candidate) nodes.add(candidate)
  }
  return [...nodes]
}

function nodesInView(list: HTMLElement): FocusNode[] {
  const view = rectInWindow(list)
  return focusNodesIn(list).filter(({ element }) => {
    const { left, top, right, bottom } = rectInWindow(element)
    const [x, y] = [(left + right) / 2, (top + bottom) / 2]
    return x >= view.left && x <= view.right && y >= view.top && y <= view.bottom
  })
}

/**
 * Finds the element that had the focus, even if its row and item were remounted. With `nearby`, an item that is gone is
 * replaced by the one that now has its index, or by the last one.
 */
export function findRememberedTarget(memory: FocusMemory, when: RenderTiming, nearby: boolean): Target | undefined {
  const { target, cells, ancestors } = memory
  if (isFocusableNow(target)) {
    if (cells.every(({ list, cell }) => list.cells?.cellOf(target.element)?.key === cell.key)) return target
  }
  // If the element's page is closed or covered, the search ends, because another page may have the same focus keys.
  const layer = focusLayerOf(ancestors)
  if (layer && !isReachable(layer.element)) return undefined
  let scope: HTMLElement | undefined
  for (const { list, cell } of cells) {
    const currentList = isReachable(list.element) ? list : scope && listIn(scope)
    const index = currentList?.cells?.findIndex(cell, nearby)
    // A row that has lost its last item may show a focusable message in place of its list.
    if (!currentList && scope && nearby) return findEntryTargetIn(scope, when)
    if (!currentList?.cells || index === undefined) return undefined
    scope = currentList.cells.renderCell(index, when)
    if (!scope) return undefined
  }
  const sameKey = target.focusKey === undefined ? undefined : nodeByFocusKey(target.focusKey)
  if (sameKey?.kind === 'target' && (!scope || scope.contains(sameKey.element))) return sameKey
  return scope && ((memory.lastRect && findClosestTarget(scope, memory.lastRect)) ?? findEntryTargetIn(scope, when))
}

const listIn = (scope: HTMLElement) => {
  const found = focusNodesIn(scope).find(node => node.kind === 'container' && node.cells)
  return found?.kind === 'container' ? found : undefined
}
