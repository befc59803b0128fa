// What gets the focus when it is led to a container, an element or back to what had it before.
import { holderOf } from './focusKeys'
import { nearest } from './nearest'
import { BACKGROUND, type Direction, isReachable, type Memory, type Node, nodeOf, TARGET, type Target } from './nodes'
import { placeInWindow } from './position'

/** Where the focus comes from: of several elements the nearest one is taken, else the first. */
export type Way = { from: HTMLElement; direction: Direction }
type When = 'now' | 'soon'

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
  const index = node.cells.entry()
  const parts = index === undefined ? node.cells.edges() : [node.cells.draw(index, when)]
  for (const part of parts) {
    const found = part && enterElement(part, when, way)
    if (found) return found
  }
  return undefined
}

export function enterElement(scope: HTMLElement, when: When, way?: Way): Target | undefined {
  const units = unitsIn(scope)
  const [first] = units
  if (!first) return undefined
  const chosen = way && units.length > 1 ? nearestUnit(units, way) : first
  return enter(chosen ?? first, when, way)
}

export function nearestUnit(units: readonly Node[], way: Way): Node | undefined {
  const places = units.map(unit => ({ unit, rect: placeInWindow(unit.element) }))
  const drawn = places.filter(({ rect }) => rect.right > rect.left && rect.bottom > rect.top)
  return nearest(placeInWindow(way.from), way.direction, drawn)?.unit
}

/**
 * What an arrow can lead to inside an element: single targets, and lists and groups that decide themselves where they
 * are entered, which count as one.
 */
export function unitsIn(scope: HTMLElement, without?: Element): Node[] {
  const units = new Set<Node>()
  for (const element of scope.querySelectorAll(`[${TARGET}]`)) {
    if (without?.contains(element)) continue
    let unit = nodeOf(element)
    for (let outer = element.parentElement; unit && outer && outer !== scope; outer = outer.parentElement) {
      if (outer.hasAttribute(BACKGROUND)) unit = undefined
      const node = nodeOf(outer)
      if (unit && node?.kind === 'container' && (node.cells || node.destinations)) unit = node
    }
    if (unit) units.add(unit)
  }
  return [...units]
}

/**
 * Finds again what had the focus: the same item in the same row, also when both were drawn anew. With `nearby`, what
 * now stands in the place of an item that is gone.
 */
export function recall(memory: Memory, when: When, nearby: boolean): Target | undefined {
  const { target, cells } = memory
  if (isReachable(target.element) && nodeOf(target.element) === target) {
    if (cells.every(({ list, place }) => list.cells?.placeOf(target.element)?.key === place.key)) return target
  }
  let scope: HTMLElement | undefined
  for (const { list, place } of cells) {
    const now = isReachable(list.element) ? list : scope && listIn(scope)
    const index = now?.cells?.find(place, nearby)
    if (!now?.cells || index === undefined) return undefined
    scope = now.cells.draw(index, when)
    if (!scope) return undefined
  }
  const sameKey = target.focusKey === undefined ? undefined : holderOf(target.focusKey)
  if (sameKey?.kind === 'target' && (!scope || scope.contains(sameKey.element))) return sameKey
  return scope && enterElement(scope, when)
}

const listIn = (scope: HTMLElement) => {
  const found = unitsIn(scope).find(unit => unit.kind === 'container' && unit.cells)
  return found?.kind === 'container' ? found : undefined
}
