// What gets the focus when it is led to a container, an element or back to what had it before.
import { holderOf } from '../focusKeys'
import {
  BACKGROUND,
  type Direction,
  isReachable,
  isThere,
  layerOf,
  type Memory,
  type Node,
  nodeOf,
  TARGET,
  type Target,
  type When,
} from '../nodes'
import { nearest, type Rect } from './nearest'
import { type Origins, placeInWindow } from './position'

/** Where the focus comes from: of several elements the nearest one is taken, else the first. */
export type Way = { from: HTMLElement; direction: Direction }

export function enter(node: Node, when: When, way?: Way): Target | undefined {
  if (node.kind === 'target') return node
  for (const key of node.destinations ?? []) {
    const holder = holderOf(key)
    const found = holder && holder !== node && enter(holder, when)
    if (found) return found
  }
  const before = node.last && !node.forgets && recall(node.last, when, true)
  if (before && node.element.contains(before.element)) return before
  if (!node.cells) return enterElement(node.element, when, way)
  const index = node.cells.entry(way?.direction)
  if (index !== undefined) {
    const cell = node.cells.draw(index, when)
    const found = cell && enterElement(cell, when, way)
    if (found || !cell) return found
  }
  return enterOneOf(unitsInView(node.element), when, way) ?? enterElement(node.element, when, way)
}

export const enterElement = (scope: HTMLElement, when: When, way?: Way): Target | undefined =>
  enterOneOf(unitsIn(scope), when, way)

function enterOneOf(units: readonly Node[], when: When, way?: Way): Target | undefined {
  const [first] = units
  if (!first) return undefined
  const chosen = units.length > 1 ? ((way && nearestUnit(units, way)) ?? units.find(isDrawn)) : first
  return enter(chosen ?? first, when, way)
}

/** Enters what stands closest to a place where something was. */
export function enterClosest(scope: HTMLElement, stood: Rect | undefined): Target | undefined {
  if (!stood) return enterElement(scope, 'soon')
  const distances = unitsIn(scope)
    .filter(isDrawn)
    .map(unit => ({ unit, distance: distance(placeInWindow(unit.element), stood) }))
  distances.sort((one, other) => one.distance - other.distance)
  for (const { unit } of distances) {
    const found = enter(unit, 'soon')
    if (found) return found
  }
  return undefined
}

// What stands in the same row counts as closer.
const distance = (a: Rect, b: Rect) =>
  Math.abs(a.left + a.right - b.left - b.right) + 4 * Math.abs(a.top + a.bottom - b.top - b.bottom)

const isDrawn = ({ element }: Node) => element.offsetWidth > 0 && element.offsetHeight > 0

export function nearestUnit(units: readonly Node[], way: Way): Node | undefined {
  const origins: Origins = new Map()
  const places = units.filter(isDrawn).map(unit => ({ unit, rect: placeInWindow(unit.element, origins) }))
  return places.length > 0 ? nearest(placeInWindow(way.from, origins), way.direction, places)?.unit : undefined
}

/**
 * What an arrow can lead to inside an element: single targets, and lists and groups that decide themselves where they
 * are entered, which count as one.
 */
export function unitsIn(scope: HTMLElement, without?: Element): Node[] {
  const units = new Set<Node>()
  // Covered pages hold most of what there is.
  let covered: Element | undefined
  for (const element of scope.querySelectorAll(`[${TARGET}]`)) {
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

function unitsInView(list: HTMLElement): Node[] {
  const view = placeInWindow(list)
  return unitsIn(list).filter(({ element }) => {
    const { left, top, right, bottom } = placeInWindow(element)
    const [x, y] = [(left + right) / 2, (top + bottom) / 2]
    return x >= view.left && x <= view.right && y >= view.top && y <= view.bottom
  })
}

/**
 * Finds again what had the focus: the same item in the same row, also when both were drawn anew. With `nearby`, what
 * now stands in the place of an item that is gone, and there the control that stands where the lost one did.
 */
export function recall(memory: Memory, when: When, nearby: boolean): Target | undefined {
  const { target, cells, around } = memory
  if (isThere(target)) {
    if (cells.every(({ list, place }) => list.cells?.placeOf(target.element)?.key === place.key)) return target
  }
  // What closed doesn't come back, even if something else has the same names.
  const layer = layerOf(around)
  if (layer && !isReachable(layer.element)) return undefined
  let scope: HTMLElement | undefined
  for (const { list, place } of cells) {
    const now = isReachable(list.element) ? list : scope && listIn(scope)
    const index = now?.cells?.find(place, nearby)
    // A row that has lost its last item may show a note in place of its list.
    if (!now && scope && nearby) return enterElement(scope, when)
    if (!now?.cells || index === undefined) return undefined
    scope = now.cells.draw(index, when)
    if (!scope) return undefined
  }
  const sameKey = target.focusKey === undefined ? undefined : holderOf(target.focusKey)
  if (sameKey?.kind === 'target' && (!scope || scope.contains(sameKey.element))) return sameKey
  return scope && ((memory.stood && enterClosest(scope, memory.stood)) ?? enterElement(scope, when))
}

const listIn = (scope: HTMLElement) => {
  const found = unitsIn(scope).find(unit => unit.kind === 'container' && unit.cells)
  return found?.kind === 'container' ? found : undefined
}
