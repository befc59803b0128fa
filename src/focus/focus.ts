// The one focus of the application: which element has it, who is told, what is still asked for. A plain fact, neither
// React's nor the page's, so it is true as soon as a key's handler has run.
//
// The way of an arrow: `remote` hears the key, `moves` finds where it leads, `entering` which element gets the focus
// there, and `focusTarget` moves it. Lists (`listModel`) draw and scroll to that element within the same key press.

import { isTV } from '../app/device/platform'
import { holderOf, registerFocusKey, unregisterFocusKey } from './focusKeys'
import { afterFrame } from './frame'
import { enter, enterClosest, enterElement, recall } from './moving/entering'
import { placeInWindow } from './moving/position'
import {
  addNode,
  BACKGROUND,
  type Container,
  containersAround,
  type Direction,
  FOCUSED,
  isCovered,
  isReachable,
  isThere,
  layerOf,
  type Memory,
  removeNode,
  TARGET,
  type Target,
  type When,
} from './nodes'
import { scrollTogether } from './scrolling/glide'

let focused: Target | undefined
/** Where the focus is, or was last. */
let current: Memory | undefined
let told: Memory | undefined
let lastDirection: Direction | undefined
/** When the focus was brought to where it is, unless the viewer has led it there by an arrow. */
let broughtAt = Number.NEGATIVE_INFINITY

/** What was asked for and isn't there yet: a cell that is being drawn, an item that is loaded again. */
let awaited: { key: string } | { memory: Memory } | undefined

/** A page that came back: what it asks for itself no longer counts, since the focus stands where the viewer left it. */
let returned: Element | undefined

/** The page that an arrow has led out of, into the menu around it: what comes there late doesn't call the viewer back. */
let deserted: Container | undefined

/** True while a key or the pointer is being answered: only then may a list draw at once. */
let answering = false

/** True from a touch or a click until the next arrow: the viewer has put the page where it is, not the focus. */
let pointing = false
export function notePointing(): void {
  pointing = true
}

export const getFocusMemory = (): Memory | undefined => current
export const getCurrentTarget = (): Target | undefined => focused
export const getCurrentFocus = (): string | undefined => current?.target.focusKey
export const getLastDirection = (): Direction | undefined => lastDirection
export const msSinceBrought = (): number => performance.now() - broughtAt
const when = (): When => (answering ? 'now' : 'soon')

/** What the viewer does overrules what is still asked for. */
export function overrule(): void {
  awaited = undefined
  returned = undefined
}

/** Runs the answer to something that the viewer did. `direction`: the arrow that was pressed, if it was one. */
export function answer(deed: () => void, direction?: Direction): void {
  overrule()
  lastDirection = direction
  if (direction) pointing = false
  else deserted = undefined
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
  const layer = answering ? undefined : layerBefore(around)
  if (layer) {
    // What lies behind a dialog may ask for the focus, but gets it when the dialog closes.
    layer.wished = memory
    return
  }
  const page = layerOf(around)
  // A page has opened since.
  if (page?.layer === 0 && !page.last) returned = undefined
  if (!target.standsIn) for (const container of around) container.last = memory
  for (const { list, place } of memory.cells) list.cells?.noteFocus(place.index)
  const pageGlides =
    !options.withoutScrolling &&
    scrollTogether(() => {
      for (const container of around) container.scroller?.reveal(target.element, options.repeatGap)
    })
  noteDeserted(around)
  current = memory
  show(target, pageGlides)
}

function noteDeserted(around: readonly Container[]): void {
  const [from, to] = [current && layerOf(current.around), layerOf(around)]
  if (from === to) return
  const isLeft = answering && lastDirection && from && to?.element.contains(from.element)
  deserted = isLeft ? from : undefined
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

/** Whether a dialog or another page covers it. */
export const isBehind = (target: Target): boolean =>
  !isThere(target) || layerBefore(containersAround(target.element)) !== undefined

/** The layer that has the focus now, if the new place lies behind it. */
function layerBefore(around: readonly Container[]): Container | undefined {
  const open = current && layerOf(afterClosing(current).around)
  if (!open || !isReachable(open.element)) return undefined
  return (layerOf(around)?.layer ?? 0) < (open.layer ?? 0) ? open : undefined
}

const AT_ONCE = 'data-at-once'
let isNextLookInstant = false

/** The next element to get the focus has its focused look at once, instead of growing into it. */
export function suppressNextFocusAnimation(): void {
  isNextLookInstant = true
}

/** `atOnce`: where the page itself moves, nobody sees a tile grow, and one movement is cheaper than three. */
function show(target: Target | undefined, atOnce = false): void {
  if (focused && focused !== target) mark(focused, false, atOnce)
  if (target && focused !== target) {
    mark(target, true, atOnce || isNextLookInstant)
    broughtAt = answering && lastDirection ? Number.NEGATIVE_INFINITY : performance.now()
  }
  if (target) isNextLookInstant = false
  focused = target
  afterFrame(tell)
}

function mark(target: Target, isFocused: boolean, atOnce: boolean): void {
  for (const element of [target.element, target.outline]) {
    element?.toggleAttribute(AT_ONCE, atOnce)
    element?.toggleAttribute(FOCUSED, isFocused)
  }
}

function tell(): void {
  const before = told
  const now = focused && current
  told = now
  const same = before?.target === now?.target
  if (!same) before?.target.onBlur?.()
  for (const container of before?.around ?? []) {
    if (!now?.around.includes(container)) container.onBlur?.(now?.direction)
  }
  for (const container of [...(now?.around ?? [])].reverse()) {
    if (!before?.around.includes(container)) container.onFocus?.()
  }
  if (same || !now) return
  mirror(now.target.element)
  now.target.onFocus?.()
}

// The browser's own focus follows, for screen readers; a text field inside the element keeps it.
function mirror(element: HTMLElement): void {
  if (!element.contains(document.activeElement)) element.focus({ preventScroll: true })
}

/** Moves the focus to whatever holds the key. Of a list's cell that isn't drawn yet, the key is known by its form. */
export function setFocus(key: string, options?: FocusOptions): void {
  whenSettled(() => {
    const holder = holderOf(key)
    if (holder && isRestored(holder.element)) return
    const target = holder ? enter(holder, when()) : drawCell(key)
    if (target) {
      awaited = undefined
      focusTarget(target, options)
    } else if (holder || cellOf(key)) awaited = { key }
  })
}

function cellOf(key: string): { list: Container; index: number } | undefined {
  const [, listKey, index] = /^(.+)-(\d+)$/.exec(key) ?? []
  const list = listKey === undefined ? undefined : holderOf(listKey)
  return list?.kind === 'container' && list.cells ? { list, index: Number(index) } : undefined
}

function drawCell(key: string): Target | undefined {
  const cell = cellOf(key)
  const element = cell?.list.cells?.draw(cell.index, when())
  return element && enterElement(element, when())
}

/** An element asks for the focus by itself, because it is the preferred one of its screen. */
export function requestFocus(target: Target): void {
  whenSettled(() => {
    if (!isThere(target) || isRestored(target.element) || isDeserted(target.element)) return
    awaited = undefined
    focusTarget(target)
  })
}

/** Whether the element belongs to a page that has got its focus back; a dialog that opens in the page doesn't. */
function isRestored(element: Element): boolean {
  const page = layerOf(containersAround(element))
  // A page that has never had the focus has opened since, in the stack that the returned one holds.
  if (!returned || answering || !page?.last) return false
  return page.layer ? page.element === returned : returned.contains(page.element)
}

const isDeserted = (element: Element): boolean =>
  deserted !== undefined && hasFocus() && layerOf(containersAround(element)) === deserted

/** A screen that appears takes the focus, unless something inside it asks for it in the same moment. */
export function searchFocus(screen: Container): void {
  whenSettled(() => {
    const layer = isCovered(screen.element) && layerOf(containersAround(screen.element))
    if (layer) layer.hasNews = true
    if (!isReachable(screen.element) || screen.element.contains(focused?.element ?? null)) return
    // A page that is drawn anew keeps the focus where it was.
    const before = current && !hasFocus() && recall(current, 'soon', false)
    const first = before && screen.element.contains(before.element) ? before : enter(screen, 'soon')
    if (first && !isRestored(first.element)) focusTarget(first)
  })
}

export function addTarget(target: Target): void {
  addNode(target)
  target.element.setAttribute(TARGET, '')
  if (target.focusKey !== undefined) registerFocusKey(target.focusKey, target)
  settleSoon()
}

export function removeTarget(target: Target): void {
  // Read while the element still stands in the page, from which a dialog or another page may have taken the focus.
  const memory = target === focused ? current : layerOf(containersAround(target.element))?.last
  if (memory?.target === target) memory.stood = placeInWindow(target.element)
  removeNode(target)
  target.element.removeAttribute(TARGET)
  if (target.focusKey !== undefined) unregisterFocusKey(target.focusKey, target)
  settleSoon()
}

export function addContainer(container: Container): void {
  addNode(container)
  if (container.focusKey !== undefined) registerFocusKey(container.focusKey, container)
}

export function removeContainer(container: Container): void {
  removeNode(container)
  if (container.focusKey !== undefined) unregisterFocusKey(container.focusKey, container)
}

/** What a page asks for while it changes. */
const wishes: (() => void)[] = []
let settling = false

// While React draws, the containers around an element aren't known yet, and the last one who asks is to win.
function whenSettled(wish: () => void): void {
  if (answering) wish()
  else {
    wishes.push(wish)
    settleSoon()
  }
}

/** Once everything that changes now has changed: gives what is asked for its focus, and never leaves the screen without one. */
export function settleSoon(): void {
  if (settling) return
  settling = true
  queueMicrotask(() => {
    settling = false
    settle()
  })
}

function settle(): void {
  for (let wish = wishes.shift(); wish; wish = wishes.shift()) wish()
  const found = awaited && arrived(awaited)
  if (found) {
    const isReturn = awaited && 'memory' in awaited
    awaited = undefined
    if (isReturn) giveBack(found)
    else focusTarget(found)
  }
  if (hasFocus()) return
  if (current) {
    current = heirOf(current)
    awaited ??= { memory: current }
  }
  const next = current ? successor(current) : enterElement(document.body, 'soon')
  if (next) giveBack(next)
  else if (focused) show(undefined)
}

const giveBack = (target: Target) => focusTarget(target, { withoutScrolling: pointing })

const hasFocus = () => focused !== undefined && isThere(focused)

const arrived = (asked: NonNullable<typeof awaited>): Target | undefined => {
  if ('memory' in asked) {
    const page = pageOver(asked.memory)
    if (!page) return recall(asked.memory, 'soon', false)
    return focused && page.contains(focused.element) ? focused : enterElement(page, 'soon')
  }
  const holder = holderOf(asked.key)
  return holder ? enter(holder, 'soon') : drawCell(asked.key)
}

/** A dialog that has closed leaves the focus to what had it before. */
function heirOf(memory: Memory): Memory {
  for (const container of memory.around) {
    if (container.element.isConnected) break
    const { opener, wished } = container
    container.opener = undefined
    if (wished && isThere(wished.target)) return wished
    if (opener) return heirOf(opener)
  }
  return memory
}

/** Where the focus falls to if what holds it closes in this moment. */
function afterClosing(memory: Memory): Memory {
  const closing = memory.around.find(({ element, opener }) => opener && !element.isConnected)
  return closing?.opener ? afterClosing(closing.opener) : memory
}

/** Whether the focus is in the container, or falls to it now. */
export const isHeldBy = (container: Container): boolean =>
  current !== undefined && afterClosing(current).around.includes(container)

function successor(lost: Memory): Target | undefined {
  const page = pageOver(lost)
  if (!page) return recall(lost, 'soon', true) ?? closestTo(lost)
  // What is still to come doesn't leave the focus to the menu, where a second OK would lead elsewhere. On a television it
  // has a loader that holds the focus.
  return enterElement(page, 'soon') ?? (isTV() ? closestTo(lost) : undefined)
}

/** The page that has opened over the one where the focus was. */
function pageOver({ around }: Memory): HTMLElement | undefined {
  const covered = around.filter(({ element }) => element.getAttribute(BACKGROUND) === 'covered').pop()?.element
  const pages = [...(covered?.parentElement?.children ?? [])] as HTMLElement[]
  return pages.find(page => !page.hasAttribute(BACKGROUND))
}

/** An arrow leads out of a page that has nothing to focus. */
export function leaveEmptyPage(): void {
  const next = current && closestTo(current)
  if (next) giveBack(next)
  else settleSoon()
}

/** What now stands where the focus was, from the innermost container outwards. */
function closestTo(lost: Memory): Target | undefined {
  for (const { element, layer } of lost.around) {
    const next = isReachable(element) && enterClosest(element, lost.stood)
    if (next) return next
    // A dialog that has nothing to focus for a moment doesn't leave the focus to the page behind it.
    if (layer && isReachable(element)) return undefined
  }
  // Once its page has gone, the place says nothing.
  const hasGone = lost.around.at(-1)?.element.isConnected === false
  return hasGone ? enterElement(document.body, 'soon') : enterClosest(document.body, lost.stood)
}

/** A page is shown again: the focus returns to what had it there, whatever the page itself asks for. */
export function returnFocus(page: Container): void {
  const memory = page.last
  if (memory) returned = page.element
  whenSettled(() => {
    const target = memory ? recall(memory, 'soon', true) : enter(page, 'soon')
    // What had the focus may be gone, or not be drawn yet: what stands in its place has it meanwhile.
    const next = target ?? (memory && closestTo(memory))
    if (next) giveBack(next)
    awaited = target || !memory ? undefined : { memory }
  })
}

/** A screen takes part again: it gets its focus back, unless something else has it by now. */
export function resumeFocus(screen: Container): void {
  whenSettled(() => {
    const target = screen.last && !hasFocus() && recall(screen.last, 'soon', true)
    if (target) giveBack(target)
  })
}
