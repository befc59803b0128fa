// What gets the focus when it is led to a container, an element or back to what had it before.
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
  nodeOf,
  type RenderTiming,
  type Target,
} from '../nodes'
import { nearest, type Rect } from './nearest'
import { type Origins, rectInWindow } from './position'

/** Where the focus comes from: of several elements the nearest one is taken, else the first. */
export type FocusOrigin = { from: HTMLElement; direction: Direction }

export function findEntryTarget(node: FocusNode, when: RenderTiming, way?: FocusOrigin): Target | undefined {
  if (node.kind === 'target') return node
  for (const key of node.destinations ?? []) {
    const holder = nodeByFocusKey(key)
    const found = holder && holder !== node && findEntryTarget(holder, when)
    if (found) return found
  }
  const before = node.last && !node.forgets && findRememberedTarget(node.last, when, true)
  if (before && node.element.contains(before.element)) return before
  if (!node.cells) return findEntryTargetIn(node.element, when, way)
  const index = node.cells.entry(way?.direction)
  if (index !== undefined) {
    const cell = node.cells.draw(index, when)
    const found = cell && findEntryTargetIn(cell, when, way)
    if (found || !cell) return found
  }
  return enterOneOf(unitsInView(node.element), when, way) ?? findEntryTargetIn(node.element, when, way)
}

export const findEntryTargetIn = (scope: HTMLElement, when: RenderTiming, way?: FocusOrigin): Target | undefined =>
  enterOneOf(focusNodesIn(scope), when, way)

function enterOneOf(units: readonly FocusNode[], when: RenderTiming, way?: FocusOrigin): Target | undefined {
  const [first] = units
  if (!first) return undefined
  const chosen = units.length > 1 ? ((way && nearestFocusNode(units, way)) ?? units.find(isDrawn)) : first
  return findEntryTarget(chosen ?? first, when, way)
}

/** Enters what stands closest to a place where something was. */
export function findClosestTarget(scope: HTMLElement, stood: Rect | undefined): Target | undefined {
  if (!stood) return findEntryTargetIn(scope, 'soon')
  const distances = focusNodesIn(scope)
    .filter(isDrawn)
    .map(unit => ({ unit, distance: distance(rectInWindow(unit.element), stood) }))
  distances.sort((one, other) => one.distance - other.distance)
  for (const { unit } of distances) {
    const found = findEntryTarget(unit, 'soon')
    if (found) return found
  }
  return undefined
}

// What stands in the same row counts as closer.
const distance = (a: Rect, b: Rect) =>
  Math.abs(a.left + a.right - b.left - b.right) + 4 * Math.abs(a.top + a.bottom - b.top - b.bottom)

const isDrawn = ({ element }: FocusNode) => element.offsetWidth > 0 && element.offsetHeight > 0

export function nearestFocusNode(units: readonly FocusNode[], way: FocusOrigin): FocusNode | undefined {
  const origins: Origins = new Map()
  const places = units.filter(isDrawn).map(unit => ({ unit, rect: rectInWindow(unit.element, origins) }))
  return places.length > 0 ? nearest(rectInWindow(way.from, origins), way.direction, places)?.unit : undefined
}

/**
 * What an arrow can lead to inside an element: single targets, and lists and groups that decide themselves where they
 * are entered, which count as one.
 */
export function focusNodesIn(scope: HTMLElement, without?: Element): FocusNode[] {
  const units = new Set<FocusNode>()
  // Covered pages hold most of what there is.
  let covered: Element | undefined
  for (const element of scope.querySelectorAll(`[${FOCUSABLE_ATTRIBUTE}]`)) {
    if (without?.contains(element) || covered?.contains(element)) continue
    let unit = nodeOf(element)
    for (let outer = element.parentElement; unit && outer && outer !== scope; outer = outer.parentElement) {
      if (outer.hasAttribute(BACKGROUND)) {
        unit = undefined
        covered = outer
      }
      const node = nodeOf(outer)
      if (unit && node?.kind === 'container' && (node.cells || node.destinations)) unit = node
    }
    if (unit) units.add(unit)
  }
  return [...units]
}

function unitsInView(list: HTMLElement): FocusNode[] {
  const view = rectInWindow(list)
  return focusNodesIn(list).filter(({ element }) => {
    const { left, top, right, bottom } = rectInWindow(element)
    const [x, y] = [(left + right) / 2, (top + bottom) / 2]
    return x >= view.left && x <= view.right && y >= view.top && y <= view.bottom
  })
}

/**
 * Finds again what had the focus: the same item in the same row, also when both were drawn anew. With `nearby`, what
 * now stands in the place of an item that is gone, and there the control that stands where the lost one did.
 */
export function findRememberedTarget(memory: FocusMemory, when: RenderTiming, nearby: boolean): Target | undefined {
  const { target, cells, around } = memory
  if (isFocusableNow(target)) {
    if (cells.every(({ list, place }) => list.cells?.placeOf(target.element)?.key === place.key)) return target
  }
  // What closed doesn't come back, even if something else has the same names.
  const layer = focusLayerOf(around)
  if (layer && !isReachable(layer.element)) return undefined
  let scope: HTMLElement | undefined
  for (const { list, place } of cells) {
    const now = isReachable(list.element) ? list : scope && listIn(scope)
    const index = now?.cells?.find(place, nearby)
    // A row that has lost its last item may show a note in place of its list.
    if (!now && scope && nearby) return findEntryTargetIn(scope, when)
    if (!now?.cells || index === undefined) return undefined
    scope = now.cells.draw(index, when)
    if (!scope) return undefined
  }
  const sameKey = target.focusKey === undefined ? undefined : nodeByFocusKey(target.focusKey)
  if (sameKey?.kind === 'target' && (!scope || scope.contains(sameKey.element))) return sameKey
  return scope && ((memory.stood && findClosestTarget(scope, memory.stood)) ?? findEntryTargetIn(scope, when))
}

const listIn = (scope: HTMLElement) => {
  const found = focusNodesIn(scope).find(unit => unit.kind === 'container' && unit.cells)
  return found?.kind === 'container' ? found : undefined
}
