// The one focus of the application: which element has it, who is told, what is still asked for. A plain fact, neither
// React's nor the page's, so it is true as soon as a key's handler has run.
//
// The way of an arrow: `remote` hears the key, `moves` finds where it leads, `entering` which element gets the focus
// there, and `focusTarget` moves it. Lists (`listModel`) draw and scroll to that element within the same key press.

import { isTV } from '../app/device/platform'
import { nodeByFocusKey, registerFocusKey, unregisterFocusKey } from './focusKeys'
import { afterFrame } from './frame'
import { findClosestTarget, findEntryTarget, findEntryTargetIn, findRememberedTarget } from './moving/entering'
import { rectInWindow } from './moving/position'
import {
  addNode,
  BACKGROUND,
  type Container,
  containersAround,
  type Direction,
  FOCUSABLE_ATTRIBUTE,
  FOCUSED_ATTRIBUTE,
  type FocusMemory,
  focusLayerOf,
  isCovered,
  isFocusableNow,
  isReachable,
  type RenderTiming,
  removeNode,
  type Target,
} from './nodes'
import { scrollTogether } from './scrolling/smoothScroll'

let focused: Target | undefined
/** Where the focus is, or was last. */
let current: FocusMemory | undefined
let told: FocusMemory | undefined
let lastDirection: Direction | undefined
/** When the focus was brought to where it is, unless the viewer has led it there by an arrow. */
let broughtAt = Number.NEGATIVE_INFINITY

/** What was asked for and isn't there yet: a cell that is being drawn, an item that is loaded again. */
let awaited: { key: string } | { memory: FocusMemory } | undefined

/** A page that came back: what it asks for itself no longer counts, since the focus stands where the viewer left it. */
let returned: Element | undefined

/** The page that an arrow has led out of, into the menu around it: what comes there late doesn't call the viewer back. */
let deserted: Container | undefined

/** True while a key or the pointer is being answered: only then may a list draw at once. */
let answering = false

/** True from a touch or a click until the next arrow: the viewer has put the page where it is, not the focus. */
let pointing = false
export function notePointerInput(): void {
  pointing = true
}

export const getFocusMemory = (): FocusMemory | undefined => current
export const getCurrentTarget = (): Target | undefined => focused
export const getCurrentFocus = (): string | undefined => current?.target.focusKey
export const getLastDirection = (): Direction | undefined => lastDirection
export const msSinceAutoFocus = (): number => performance.now() - broughtAt
const when = (): RenderTiming => (answering ? 'now' : 'soon')

/** What the viewer does overrules what is still asked for. */
export function cancelPendingFocus(): void {
  awaited = undefined
  returned = undefined
}

/** Runs the answer to something that the viewer did. `direction`: the arrow that was pressed, if it was one. */
export function runUserAction(deed: () => void, direction?: Direction): void {
  cancelPendingFocus()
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

export type SetFocusOptions = { repeatGap?: number; withoutScrolling?: boolean }

export function focusTarget(target: Target, options: SetFocusOptions = {}): void {
  const memory = memoryOf(target)
  const { around } = memory
  const layer = answering ? undefined : layerBefore(around)
  if (layer) {
    // What lies behind a dialog may ask for the focus, but gets it when the dialog closes.
    layer.pendingFocus = memory
    return
  }
  const page = focusLayerOf(around)
  // A page has opened since.
  if (page?.layer === 0 && !page.last) returned = undefined
  if (!target.isPlaceholder) for (const container of around) container.last = memory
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
  const [from, to] = [current && focusLayerOf(current.around), focusLayerOf(around)]
  if (from === to) return
  const isLeft = answering && lastDirection && from && to?.element.contains(from.element)
  deserted = isLeft ? from : undefined
}

function memoryOf(target: Target): FocusMemory {
  const around = containersAround(target.element)
  const cells: FocusMemory['cells'] = []
  for (const list of around) {
    const place = list.cells?.placeOf(target.element)
    if (place) cells.unshift({ list, place })
  }
  return { target, cells, around, direction: answering ? lastDirection : undefined }
}

/** Whether a dialog or another page covers it. */
export const isObscured = (target: Target): boolean =>
  !isFocusableNow(target) || layerBefore(containersAround(target.element)) !== undefined

/** The layer that has the focus now, if the new place lies behind it. */
function layerBefore(around: readonly Container[]): Container | undefined {
  const open = current && focusLayerOf(afterClosing(current).around)
  if (!open || !isReachable(open.element)) return undefined
  return (focusLayerOf(around)?.layer ?? 0) < (open.layer ?? 0) ? open : undefined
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
    element?.toggleAttribute(FOCUSED_ATTRIBUTE, isFocused)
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
export function setFocus(key: string, options?: SetFocusOptions): void {
  whenSettled(() => {
    const holder = nodeByFocusKey(key)
    if (holder && isRestored(holder.element)) return
    const target = holder ? findEntryTarget(holder, when()) : drawCell(key)
    if (target) {
      awaited = undefined
      focusTarget(target, options)
    } else if (holder || cellOf(key)) awaited = { key }
  })
}

function cellOf(key: string): { list: Container; index: number } | undefined {
  const [, listKey, index] = /^(.+)-(\d+)$/.exec(key) ?? []
  const list = listKey === undefined ? undefined : nodeByFocusKey(listKey)
  return list?.kind === 'container' && list.cells ? { list, index: Number(index) } : undefined
}

function drawCell(key: string): Target | undefined {
  const cell = cellOf(key)
  const element = cell?.list.cells?.draw(cell.index, when())
  return element && findEntryTargetIn(element, when())
}

/** An element asks for the focus by itself, because it is the preferred one of its screen. */
export function requestFocus(target: Target): void {
  whenSettled(() => {
    if (!isFocusableNow(target) || isRestored(target.element) || isDeserted(target.element)) return
    awaited = undefined
    focusTarget(target)
  })
}

/** Whether the element belongs to a page that has got its focus back; a dialog that opens in the page doesn't. */
function isRestored(element: Element): boolean {
  const page = focusLayerOf(containersAround(element))
  // A page that has never had the focus has opened since, in the stack that the returned one holds.
  if (!returned || answering || !page?.last) return false
  return page.layer ? page.element === returned : returned.contains(page.element)
}

const isDeserted = (element: Element): boolean =>
  deserted !== undefined && hasFocus() && focusLayerOf(containersAround(element)) === deserted

/** A screen that appears takes the focus, unless something inside it asks for it in the same moment. */
export function focusNewScreen(screen: Container): void {
  whenSettled(() => {
    const layer = isCovered(screen.element) && focusLayerOf(containersAround(screen.element))
    if (layer) layer.hasNewScreen = true
    if (!isReachable(screen.element) || screen.element.contains(focused?.element ?? null)) return
    // A page that is drawn anew keeps the focus where it was.
    const before = current && !hasFocus() && findRememberedTarget(current, 'soon', false)
    const first = before && screen.element.contains(before.element) ? before : findEntryTarget(screen, 'soon')
    if (first && !isRestored(first.element)) focusTarget(first)
  })
}

export function addTarget(target: Target): void {
  addNode(target)
  target.element.setAttribute(FOCUSABLE_ATTRIBUTE, '')
  if (target.focusKey !== undefined) registerFocusKey(target.focusKey, target)
  scheduleFocusUpdate()
}

export function removeTarget(target: Target): void {
  // Read while the element still stands in the page, from which a dialog or another page may have taken the focus.
  const memory = target === focused ? current : focusLayerOf(containersAround(target.element))?.last
  if (memory?.target === target) memory.stood = rectInWindow(target.element)
  removeNode(target)
  target.element.removeAttribute(FOCUSABLE_ATTRIBUTE)
  if (target.focusKey !== undefined) unregisterFocusKey(target.focusKey, target)
  scheduleFocusUpdate()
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
    scheduleFocusUpdate()
  }
}

/** Once everything that changes now has changed: gives what is asked for its focus, and never leaves the screen without one. */
export function scheduleFocusUpdate(): void {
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
  const next = current ? successor(current) : findEntryTargetIn(document.body, 'soon')
  if (next) giveBack(next)
  else if (focused) show(undefined)
}

const giveBack = (target: Target) => focusTarget(target, { withoutScrolling: pointing })

const hasFocus = () => focused !== undefined && isFocusableNow(focused)

const arrived = (asked: NonNullable<typeof awaited>): Target | undefined => {
  if ('memory' in asked) {
    const page = pageOver(asked.memory)
    if (!page) return findRememberedTarget(asked.memory, 'soon', false)
    return focused && page.contains(focused.element) ? focused : findEntryTargetIn(page, 'soon')
  }
  const holder = nodeByFocusKey(asked.key)
  return holder ? findEntryTarget(holder, 'soon') : drawCell(asked.key)
}

/** A dialog that has closed leaves the focus to what had it before. */
function heirOf(memory: FocusMemory): FocusMemory {
  for (const container of memory.around) {
    if (container.element.isConnected) break
    const { restoreTo, pendingFocus } = container
    container.restoreTo = undefined
    if (pendingFocus && isFocusableNow(pendingFocus.target)) return pendingFocus
    if (restoreTo) return heirOf(restoreTo)
  }
  return memory
}

/** Where the focus falls to if what holds it closes in this moment. */
function afterClosing(memory: FocusMemory): FocusMemory {
  const closing = memory.around.find(({ element, restoreTo }) => restoreTo && !element.isConnected)
  return closing?.restoreTo ? afterClosing(closing.restoreTo) : memory
}

/** Whether the focus is in the container, or falls to it now. */
export const isFocusWithin = (container: Container): boolean =>
  current !== undefined && afterClosing(current).around.includes(container)

function successor(lost: FocusMemory): Target | undefined {
  const page = pageOver(lost)
  if (!page) return findRememberedTarget(lost, 'soon', true) ?? closestTo(lost)
  // What is still to come doesn't leave the focus to the menu, where a second OK would lead elsewhere. On a television it
  // has a loader that holds the focus.
  return findEntryTargetIn(page, 'soon') ?? (isTV() ? closestTo(lost) : undefined)
}

/** The page that has opened over the one where the focus was. */
function pageOver({ around }: FocusMemory): HTMLElement | undefined {
  const covered = around.filter(({ element }) => element.getAttribute(BACKGROUND) === 'covered').pop()?.element
  const pages = [...(covered?.parentElement?.children ?? [])] as HTMLElement[]
  return pages.find(page => !page.hasAttribute(BACKGROUND))
}

/** An arrow leads out of a page that has nothing to focus. */
export function leaveEmptyPage(): void {
  const next = current && closestTo(current)
  if (next) giveBack(next)
  else scheduleFocusUpdate()
}

/** What now stands where the focus was, from the innermost container outwards. */
function closestTo(lost: FocusMemory): Target | undefined {
  for (const { element, layer } of lost.around) {
    const next = isReachable(element) && findClosestTarget(element, lost.stood)
    if (next) return next
    // A dialog that has nothing to focus for a moment doesn't leave the focus to the page behind it.
    if (layer && isReachable(element)) return undefined
  }
  // Once its page has gone, the place says nothing.
  const hasGone = lost.around.at(-1)?.element.isConnected === false
  return hasGone ? findEntryTargetIn(document.body, 'soon') : findClosestTarget(document.body, lost.stood)
}

/** A page is shown again: the focus returns to what had it there, whatever the page itself asks for. */
export function restorePageFocus(page: Container): void {
  const memory = page.last
  if (memory) returned = page.element
  whenSettled(() => {
    const target = memory ? findRememberedTarget(memory, 'soon', true) : findEntryTarget(page, 'soon')
    // What had the focus may be gone, or not be drawn yet: what stands in its place has it meanwhile.
    const next = target ?? (memory && closestTo(memory))
    if (next) giveBack(next)
    awaited = target || !memory ? undefined : { memory }
  })
}

/** A screen takes part again: it gets its focus back, unless something else has it by now. */
export function restoreScreenFocus(screen: Container): void {
  whenSettled(() => {
    const target = screen.last && !hasFocus() && findRememberedTarget(screen.last, 'soon', true)
    if (target) giveBack(target)
  })
}
