// The one focus of the application: which element has it, who is told, what is still asked for. A plain fact, neither
// React's nor the page's, so it is true as soon as a key's handler has run.
import { enter, enterElement, recall } from './entering'
import { holderOf, registerFocusKey, unregisterFocusKey } from './focusKeys'
import { afterFrame } from './frame'
import {
  addNode,
  type Container,
  containersAround,
  type Direction,
  FOCUSED,
  isReachable,
  type Memory,
  nodeOf,
  removeNode,
  TARGET,
  type Target,
} from './nodes'

let current: Memory | undefined
let told: Memory | undefined
let lastDirection: Direction | undefined

/** What was asked for and isn't there yet: a cell that is being drawn, an item that is loaded again. */
let awaited: { key: string } | { memory: Memory } | undefined

/** A page that came back: what it asks for itself no longer counts, since the focus stands where the viewer left it. */
let returned: Element | undefined

/** True while a key or the pointer is being answered: only then may a list draw at once. */
let answering = false

export const getFocusMemory = (): Memory | undefined => current
export const getCurrentTarget = (): Target | undefined => current?.target
export const getCurrentFocus = (): string | undefined => current?.target.focusKey
export const getLastDirection = (): Direction | undefined => lastDirection
export const when = (): 'now' | 'soon' => (answering ? 'now' : 'soon')

/** Runs the answer to something that the viewer did. `direction`: the arrow that was pressed, if it was one. */
export function answer(deed: () => void, direction?: Direction): void {
  awaited = undefined
  returned = undefined
  lastDirection = direction
  answering = true
  try {
    deed()
  } finally {
    answering = false
  }
}

export type FocusOptions = { repeatGap?: number; withoutScrolling?: boolean }

export function focusTarget(target: Target, options: FocusOptions = {}): void {
  const memory = memoryOf(target)
  const { around } = memory
  const layer = answering ? undefined : openLayer(around)
  if (layer) {
    // What lies behind a dialog may ask for the focus, but gets it when the dialog closes.
    layer.opener = memory
    return
  }
  for (const container of around) container.last = memory
  for (const { list, place } of memory.cells) list.cells?.noteFocus(place.index)
  if (!options.withoutScrolling) {
    for (const container of around) container.scroller?.reveal(target.element, options.repeatGap)
  }
  const before = current?.target
  current = memory
  if (before !== target) {
    if (before) mark(before, false)
    mark(target, true)
  }
  afterFrame(() => tell(memory))
  // Asked for while the page is being built, some containers around it aren't known yet.
  if (!answering && !settling) settleSoon()
}

function memoryOf(target: Target): Memory {
  const around = containersAround(target.element)
  const cells: Memory['cells'] = []
  for (const list of around) {
    const place = list.cells?.placeOf(target.element)
    if (place) cells.unshift({ list, place })
  }
  return { target, cells, around, direction: answering ? lastDirection : undefined }
}

/** The layer that has the focus now, if the new place lies behind it. */
function openLayer(around: readonly Container[]): Container | undefined {
  const layer = current?.around.find(({ isLayer }) => isLayer)
  const isOpen = layer && isReachable(layer.element) && !around.some(({ isLayer }) => isLayer)
  return isOpen ? layer : undefined
}

function mark(target: Target, focused: boolean): void {
  for (const element of [target.element, target.outline]) element?.toggleAttribute(FOCUSED, focused)
}

function tell(memory: Memory | undefined): void {
  const before = told
  told = memory
  const same = before?.target === memory?.target
  if (!same) before?.target.onBlur?.()
  for (const container of before?.around ?? []) {
    if (!memory?.around.includes(container)) container.onBlur?.(memory?.direction)
  }
  for (const container of [...(memory?.around ?? [])].reverse()) {
    if (!before?.around.includes(container)) container.onFocus?.()
  }
  if (same || !memory) return
  if (memory === current) mirror(memory.target.element)
  memory.target.onFocus?.()
}

// The browser's own focus follows, for screen readers; a text field inside the element keeps it.
function mirror(element: HTMLElement): void {
  if (!element.contains(document.activeElement)) element.focus({ preventScroll: true })
}

/** Moves the focus to whatever holds the key. Of a list's cell that isn't drawn yet, the key is known by its form. */
export function setFocus(key: string): void {
  const holder = holderOf(key)
  if (returned && holder && returned.contains(holder.element) && !answering) return
  const target = holder ? enter(holder, when()) : drawCell(key)
  if (target) {
    awaited = undefined
    focusTarget(target)
  } else if (holder || isCellKey(key)) awaited = { key }
}

function cellOf(key: string): { list: Container; index: number } | undefined {
  const [, listKey, index] = /^(.+)-(\d+)$/.exec(key) ?? []
  const list = listKey === undefined ? undefined : holderOf(listKey)
  return list?.kind === 'container' && list.cells ? { list, index: Number(index) } : undefined
}

const isCellKey = (key: string) => cellOf(key) !== undefined

function drawCell(key: string): Target | undefined {
  const cell = cellOf(key)
  const element = cell?.list.cells?.draw(cell.index, when())
  return element && enterElement(element, when())
}

/** An element asks for the focus by itself, because it is the preferred one of its screen. */
export function requestFocus(target: Target): void {
  if (returned?.contains(target.element) && !answering) return
  if (!isReachable(target.element)) return
  awaited = undefined
  focusTarget(target)
}

/** A screen that appears takes the focus, unless something inside it asks for it in the same moment. */
export function searchFocus(screen: Container): void {
  queueMicrotask(() => {
    if (!isReachable(screen.element) || screen.element.contains(current?.target.element ?? null)) return
    const first = enter(screen, 'soon')
    if (first) requestFocus(first)
  })
}

export function addTarget(target: Target): void {
  addNode(target)
  target.element.setAttribute(TARGET, '')
  if (target.focusKey !== undefined) {
    target.element.dataset.focusKey = target.focusKey
    registerFocusKey(target.focusKey, target)
  }
  if (awaited || !current) settleSoon()
}

export function removeTarget(target: Target): void {
  removeNode(target)
  if (target.focusKey !== undefined) unregisterFocusKey(target.focusKey, target)
  if (current?.target === target) settleSoon()
}

export function addContainer(container: Container): void {
  addNode(container)
  if (container.focusKey !== undefined) registerFocusKey(container.focusKey, container)
}

export function removeContainer(container: Container): void {
  removeNode(container)
  if (container.focusKey !== undefined) unregisterFocusKey(container.focusKey, container)
}

let settling = false

/** Once everything that changes now has changed: gives what is awaited its focus, and never leaves the screen without one. */
export function settleSoon(): void {
  if (settling) return
  settling = true
  queueMicrotask(() => {
    settle()
    settling = false
  })
}

function settle(): void {
  const found = awaited && arrived(awaited)
  if (found) {
    awaited = undefined
    focusTarget(found)
    return
  }
  if (current && isReachable(current.target.element) && nodeOf(current.target.element) === current.target) {
    if (containersAround(current.target.element).length !== current.around.length) focusTarget(current.target)
    return
  }
  const lost = current
  if (lost && !awaited) awaited = { memory: lost }
  const next = (lost && successor(lost)) ?? enterElement(document.body, 'soon')
  if (next) focusTarget(next)
  else if (current) forget()
}

const arrived = (asked: NonNullable<typeof awaited>): Target | undefined => {
  if ('memory' in asked) return recall(asked.memory, 'soon', false)
  const holder = holderOf(asked.key)
  return holder ? enter(holder, 'soon') : drawCell(asked.key)
}

function successor(lost: Memory): Target | undefined {
  const inPlace = recall(lost, 'soon', true)
  if (inPlace) return inPlace
  for (const container of lost.around) {
    if (!isReachable(container.element)) continue
    container.last = undefined
    const next = enter(container, 'soon')
    if (next) return next
  }
  for (const { opener } of lost.around) {
    const before = opener && (recall(opener, 'soon', true) ?? successor(opener))
    if (before) return before
  }
  return undefined
}

function forget(): void {
  if (current) mark(current.target, false)
  current = undefined
  afterFrame(() => tell(undefined))
}

/** A page is shown again: the focus returns to what had it there, whatever the page itself asks for. */
export function returnFocus(page: Container): void {
  const memory = page.last
  if (!memory) return
  returned = page.element
  const target = recall(memory, 'soon', true)
  awaited = target ? undefined : { memory }
  if (target) focusTarget(target)
}
