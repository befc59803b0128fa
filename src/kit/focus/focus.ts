// The application's focus: which element has it, and which requests for it are pending.

import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { isTV } from '../../base/app/device/platform'
import { nodeByFocusKey, registerFocusKey, unregisterFocusKey } from './focusKeys'
import { afterFrame } from './frame'
import { rectInWindow } from './moving/elementOffsets'
import {
  findClosestTarget,
  findEntryTarget,
  findEntryTargetIn,
  findRememberedTarget,
  findTopTarget,
} from './moving/entering'
import { noteAutomaticChange, REACTION_MS } from './moving/unnoticedChange'
import {
  addNode,
  BACKGROUND,
  type Container,
  containersAround,
  type Direction,
  FOCUSABLE_ATTRIBUTE,
  FOCUSED_ATTRIBUTE,
  type FocusMemory,
  focusLayerAround,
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
/** The element that has the focus, had it last or should get it next, with the containers and list cells around it. */
let current: FocusMemory | undefined
let notified: FocusMemory | undefined
let lastDirection: Direction | undefined
/** The time at which the focus last moved without an arrow key; `-Infinity` if an arrow key has moved it. */
let autoFocusedAt = Number.NEGATIVE_INFINITY

/** A pending request for an element that may be rendered later. */
let awaited: { key: string } | { memory: FocusMemory } | undefined

/** The page or overlay to which the viewer has returned (see `yieldsToRestoredFocus`). */
let restoredPage: Element | undefined

/**
 * The page from which an arrow key has moved the focus to the menu around it. Content that loads late must not take the
 * focus back.
 */
let exitedPage: Container | undefined

/** True while `runUserAction` executes an action of the viewer. */
let isHandlingInput = false

/** Increases when the viewer presses a key or an element, or moves the focus. */
let inputCount = 0

/** The time of the last `cancelPendingFocus` for something other than an arrow key, such as a click. */
let pressedAt = Number.NEGATIVE_INFINITY

/**
 * True from a touch, a click or a mouse movement over a control until the next arrow key or Tab. Restoring the focus
 * doesn't scroll the page then.
 */
let usesPointer = false
export const isUsingPointer = (): boolean => usesPointer
export function setUsingPointer(isUsing: boolean): void {
  usesPointer = isUsing
}

export const getFocusMemory = (): FocusMemory | undefined => current
export const getCurrentTarget = (): Target | undefined => focused
export const getCurrentFocus = (): string | undefined => current?.target.focusKey
export const getLastDirection = (): Direction | undefined => lastDirection
export const msSinceAutoFocus = (): number => awakeTimeMs() - autoFocusedAt
export const getInputCount = (): number => inputCount
const renderTiming = (): RenderTiming => (isHandlingInput ? 'now' : 'soon')

/** `direction`: the arrow key that was pressed, if any. */
export function cancelPendingFocus(direction?: Direction): void {
  inputCount += 1
  if (!direction) pressedAt = awakeTimeMs()
  awaited = undefined
  restoredPage = undefined
}

/** `direction`: the arrow key that has triggered the action, if any. */
export function runUserAction(action: () => void, direction?: Direction): void {
  cancelPendingFocus(direction)
  lastDirection = direction
  if (direction) usesPointer = false
  else exitedPage = undefined
  isHandlingInput = true
  try {
    action()
  } finally {
    isHandlingInput = false
  }
}

export type SetFocusOptions = { repeatGap?: number; withoutScrolling?: boolean }

export function focusTarget(target: Target, options: SetFocusOptions = {}): void {
  const memory = memoryOf(target)
  const { ancestors: containers } = memory
  const layer = isHandlingInput ? undefined : layerInFrontOf(containers)
  if (layer) {
    // An element behind a dialog has to wait for the focus until the dialog closes.
    layer.pendingFocus = memory
    return
  }
  const page = focusLayerOf(containers)
  // A page that gets its first focus isn't a restored one.
  if (page?.layer === 0 && !page.lastFocus) restoredPage = undefined
  if (!target.isPlaceholder) for (const container of containers) container.lastFocus = memory
  for (const { list, cell } of memory.cells) list.cells?.noteFocus(cell.index)
  const isPageAnimated =
    !options.withoutScrolling &&
    scrollTogether(() => {
      for (const container of containers) container.scroller?.reveal(target.element, options.repeatGap)
    })
  noteExitedPage(containers)
  current = memory
  applyFocus(target, isPageAnimated)
}

function noteExitedPage(containers: readonly Container[]): void {
  const [from, to] = [current && focusLayerOf(current.ancestors), focusLayerOf(containers)]
  if (from === to) return
  const isLeftByArrow = isHandlingInput && lastDirection && from && to?.element.contains(from.element)
  exitedPage = isLeftByArrow ? from : undefined
}

function memoryOf(target: Target): FocusMemory {
  const containers = containersAround(target.element)
  const cells: FocusMemory['cells'] = []
  for (const list of containers) {
    const cell = list.cells?.cellOf(target.element)
    if (cell) cells.unshift({ list, cell })
  }
  return { target, cells, ancestors: containers, direction: isHandlingInput ? lastDirection : undefined }
}

/** Whether the target can't have the focus now, or a dialog or another page covers it. */
export const isObscured = (target: Target): boolean =>
  !isFocusableNow(target) || layerInFrontOf(containersAround(target.element)) !== undefined

/** The dialog or other overlay that has the focus, if it covers these containers. */
function layerInFrontOf(containers: readonly Container[]): Container | undefined {
  const openLayer = current && focusLayerOf(memoryAfterClosing(current).ancestors)
  if (!openLayer || !isReachable(openLayer.element)) return undefined
  return (focusLayerOf(containers)?.layer ?? 0) < (openLayer.layer ?? 0) ? openLayer : undefined
}

const AT_ONCE = 'data-at-once'
let skipsNextAnimation = false

/** Makes the next focused element show its focus at once, without an animation. */
export function suppressNextFocusAnimation(): void {
  skipsNextAnimation = true
}

/** `withoutAnimation`: set if the page scrolls with an animation. */
function applyFocus(target: Target | undefined, withoutAnimation = false): void {
  if (focused && focused !== target) markFocused(focused, false, withoutAnimation)
  if (target && focused !== target) {
    markFocused(target, true, withoutAnimation || skipsNextAnimation)
    autoFocusedAt = isHandlingInput && lastDirection ? Number.NEGATIVE_INFINITY : awakeTimeMs()
  }
  if (target) skipsNextAnimation = false
  focused = target
  afterFrame(notifyHandlers)
}

function markFocused(target: Target, isFocused: boolean, withoutAnimation: boolean): void {
  for (const element of [target.element, target.outline]) {
    element?.toggleAttribute(AT_ONCE, withoutAnimation)
    element?.toggleAttribute(FOCUSED_ATTRIBUTE, isFocused)
  }
}

function notifyHandlers(): void {
  const before = notified
  const now = focused && current
  notified = now
  const isSameTarget = before?.target === now?.target
  if (!isSameTarget) before?.target.onBlur?.()
  for (const container of before?.ancestors ?? []) {
    if (!now?.ancestors.includes(container)) container.onBlur?.(now?.direction)
  }
  for (const container of [...(now?.ancestors ?? [])].reverse()) {
    if (!before?.ancestors.includes(container)) container.onFocus?.()
  }
  if (isSameTarget || !now) return
  moveBrowserFocus(now.target.element)
  now.target.onFocus?.()
}

// The browser's own focus follows, for screen readers; a text field inside the element keeps it.
function moveBrowserFocus(element: HTMLElement): void {
  if (!element.contains(document.activeElement)) element.focus({ preventScroll: true })
}

/**
 * Moves the focus to the element with this key. Keys of the form `<list key>-<index>` also find cells that aren't
 * rendered yet.
 */
export function setFocus(key: string, options?: SetFocusOptions): void {
  whenSettled(() => {
    const holder = nodeByFocusKey(key)
    if (holder && yieldsToRestoredFocus(holder.element)) return
    const target = holder ? findEntryTarget(holder, renderTiming()) : renderCellByKey(key)
    if (target) {
      awaited = undefined
      focusTarget(target, options)
    } else if (holder || cellByKey(key)) awaited = { key }
  })
}

/**
 * Moves the focus to the first element of a page, even if the page is scrolled. Never call this while React renders,
 * because it may render list cells synchronously.
 */
export function focusTopOf(pageKey: string): void {
  const page = nodeByFocusKey(pageKey)
  const top = page && findTopTarget(page.element)
  if (top) focusTarget(top)
}

function cellByKey(key: string): { list: Container; index: number } | undefined {
  const [, listKey, index] = /^(.+)-(\d+)$/.exec(key) ?? []
  const list = listKey === undefined ? undefined : nodeByFocusKey(listKey)
  return list?.kind === 'container' && list.cells ? { list, index: Number(index) } : undefined
}

function renderCellByKey(key: string): Target | undefined {
  const cell = cellByKey(key)
  const element = cell?.list.cells?.renderCell(cell.index, renderTiming())
  return element && findEntryTargetIn(element, renderTiming())
}

/** Moves the focus to an element that requests it, such as one with `hasPreferredFocus`. */
export function requestFocus(target: Target): void {
  whenSettled(() => {
    if (!isFocusableNow(target) || yieldsToRestoredFocus(target.element) || isInExitedPage(target.element)) return
    awaited = undefined
    // Notes the previous effect of OK, which the viewer may be about to press for the element that loses the focus.
    if (focused && isReplacedInPage(focused, target)) noteChange(focused.onPress)
    focusTarget(target)
  })
}

const isReplacedInPage = (before: Target, next: Target) =>
  before !== next &&
  !before.isPlaceholder &&
  isFocusableNow(before) &&
  focusLayerAround(before.element) === focusLayerAround(next.element)

/** `onPress`: what OK did before the change. */
function noteChange(onPress?: () => void): void {
  const isByViewer = awakeTimeMs() - pressedAt < REACTION_MS
  if (!isByViewer) noteAutomaticChange(onPress)
}

/** Whether the element has to leave the focus to the one that gets it back in `restoredPage`. */
function yieldsToRestoredFocus(element: Element): boolean {
  const page = focusLayerAround(element)
  // A page without a `lastFocus` has nothing to restore.
  if (!restoredPage || isHandlingInput || !page?.lastFocus || focused?.isPlaceholder) return false
  return page.layer ? page.element === restoredPage : restoredPage.contains(page.element)
}

const isInExitedPage = (element: Element): boolean =>
  exitedPage !== undefined && hasFocus() && focusLayerAround(element) === exitedPage

export function focusNewScreen(screen: Container): void {
  whenSettled(() => {
    const layer = isCovered(screen.element) && focusLayerAround(screen.element)
    if (layer) layer.hasNewScreen = true
    if (!isReachable(screen.element) || screen.element.contains(focused?.element ?? null)) return
    // A remounted page looks for the element that had the focus.
    const before = current && !hasFocus() && findRememberedTarget(current, 'soon', false)
    const first = before && screen.element.contains(before.element) ? before : findEntryTarget(screen, 'soon')
    if (first && !yieldsToRestoredFocus(first.element)) focusTarget(first)
  })
}

export function addTarget(target: Target): void {
  addNode(target)
  target.element.setAttribute(FOCUSABLE_ATTRIBUTE, '')
  if (target.focusKey !== undefined) registerFocusKey(target.focusKey, target)
  scheduleFocusUpdate()
}

export function removeTarget(target: Target): void {
  // Stores the rectangle, which can only be read while the element is in the document.
  const memory = target === focused ? current : focusLayerAround(target.element)?.lastFocus
  if (memory?.target === target) memory.lastRect = rectInWindow(target.element)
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

/** Focus requests that wait for the next update. */
const requests: (() => void)[] = []
let isUpdateScheduled = false

// Runs a focus request at once within `runUserAction`, and otherwise in a microtask: an element may request the focus
// before the containers around it are registered.
function whenSettled(request: () => void): void {
  if (isHandlingInput) request()
  else {
    requests.push(request)
    scheduleFocusUpdate()
  }
}

/** In a microtask, fulfils pending focus requests and replaces a focused element that is gone. */
export function scheduleFocusUpdate(): void {
  if (isUpdateScheduled) return
  isUpdateScheduled = true
  queueMicrotask(() => {
    isUpdateScheduled = false
    updateFocus()
  })
}

function updateFocus(): void {
  for (let request = requests.shift(); request; request = requests.shift()) request()
  const found = awaited && findAwaited(awaited)
  if (found) {
    const isRestoring = awaited && 'memory' in awaited
    awaited = undefined
    if (isRestoring) restoreFocus(found)
    else focusTarget(found)
  }
  if (hasFocus()) return
  if (current) {
    const behind = memoryBehindClosedDialogs(current)
    if (behind !== current) noteChange()
    current = behind
    awaited ??= { memory: current }
  }
  const next = current ? findReplacement(current) : findEntryTargetIn(document.body, 'soon')
  if (next) restoreFocus(next)
  else if (focused) applyFocus(undefined)
}

const restoreFocus = (target: Target) => focusTarget(target, { withoutScrolling: usesPointer })

const hasFocus = () => focused !== undefined && isFocusableNow(focused)

const findAwaited = (request: NonNullable<typeof awaited>): Target | undefined => {
  if ('memory' in request) {
    const page = pageCovering(request.memory)
    if (!page) return findRememberedTarget(request.memory, 'soon', false)
    return focused && page.contains(focused.element) ? focused : findEntryTargetIn(page, 'soon')
  }
  const holder = nodeByFocusKey(request.key)
  return holder ? findEntryTarget(holder, 'soon') : renderCellByKey(request.key)
}

/** The element to which the focus returns after dialogs have closed. */
function memoryBehindClosedDialogs(memory: FocusMemory): FocusMemory {
  for (const container of memory.ancestors) {
    if (container.element.isConnected) break
    const { restoreTo, pendingFocus } = container
    container.restoreTo = undefined
    if (pendingFocus && isFocusableNow(pendingFocus.target)) return pendingFocus
    if (restoreTo) return memoryBehindClosedDialogs(restoreTo)
  }
  return memory
}

/**
 * If a dialog, or another container with `restoreTo`, has just closed, the element that had the focus before it opened;
 * otherwise `memory` itself.
 */
function memoryAfterClosing(memory: FocusMemory): FocusMemory {
  const closing = memory.ancestors.find(({ element, restoreTo }) => restoreTo && !element.isConnected)
  return closing?.restoreTo ? memoryAfterClosing(closing.restoreTo) : memory
}

/** Whether the focus is in the container, or was there before a dialog that has just closed. */
export const isFocusWithin = (container: Container): boolean =>
  current !== undefined && memoryAfterClosing(current).ancestors.includes(container)

function findReplacement(lost: FocusMemory): Target | undefined {
  const page = pageCovering(lost)
  if (!page) return findRememberedTarget(lost, 'soon', true) ?? findNamedReplacement(lost) ?? findClosestTo(lost)
  // A page without a target may still be loading, so the focus doesn't move on to the menu, where a second press could
  // open an entry. Televisions are an exception, because a loader can have the focus there.
  return findEntryTargetIn(page, 'soon') ?? (isTV() ? findClosestTo(lost) : undefined)
}

/** Searches the `replacements` of the containers around the lost element. */
function findNamedReplacement({ ancestors }: FocusMemory): Target | undefined {
  for (const { element, replacements = [] } of ancestors) {
    for (const key of replacements) {
      const holder = nodeByFocusKey(key)
      if (holder && element.contains(holder.element)) return findEntryTarget(holder, 'soon')
    }
  }
  return undefined
}

/** The page that covers the one where the focus was. */
function pageCovering({ ancestors: containers }: FocusMemory): HTMLElement | undefined {
  const covered = containers.filter(({ element }) => element.getAttribute(BACKGROUND) === 'covered').pop()?.element
  const pages = [...(covered?.parentElement?.children ?? [])] as HTMLElement[]
  return pages.find(page => !page.hasAttribute(BACKGROUND))
}

export function recoverFocus(): void {
  const next = current && findClosestTo(current)
  if (next) restoreFocus(next)
  else scheduleFocusUpdate()
}

/** The target closest to the element that has lost the focus, searched from the innermost container outwards. */
function findClosestTo(lost: FocusMemory): Target | undefined {
  for (const { element, layer } of lost.ancestors) {
    const next = isReachable(element) && findClosestTarget(element, lost.lastRect)
    if (next) return next
    // A dialog without a target doesn't give the focus to the page behind it.
    if (layer && isReachable(element)) return undefined
  }
  // If even the outermost container of the lost element is gone, its old rectangle is meaningless.
  const hasGone = lost.ancestors.at(-1)?.element.isConnected === false
  return hasGone ? findEntryTargetIn(document.body, 'soon') : findClosestTarget(document.body, lost.lastRect)
}

/** Gives the focus back to the element that last had it in this page or overlay. */
export function restorePageFocus(page: Container): void {
  const memory = page.lastFocus
  if (memory) restoredPage = page.element
  whenSettled(() => {
    const target = memory ? findRememberedTarget(memory, 'soon', true) : findEntryTarget(page, 'soon')
    // If the element that last had the focus isn't rendered yet, the closest target has the focus meanwhile.
    const next = target ?? (memory && findClosestTo(memory))
    if (next) restoreFocus(next)
    awaited = target || !memory ? undefined : { memory }
  })
}

/** Gives a `Screen` that is no longer in the background its focus back, unless something else has the focus by now. */
export function restoreScreenFocus(screen: Container): void {
  whenSettled(() => {
    const target = screen.lastFocus && !hasFocus() && findRememberedTarget(screen.lastFocus, 'soon', true)
    if (target) restoreFocus(target)
  })
}
