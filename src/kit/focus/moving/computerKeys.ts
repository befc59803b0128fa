// Handles the keys that a computer's keyboard has and a remote control doesn't, such as Tab and the space bar.
import { isTV } from '../../../base/app/device/platform'
import { isShortcut, type KeyPress } from '../../../base/host/input/keys'
import { cancelPendingFocus, focusTarget, getCurrentTarget, isObscured, runUserAction, setUsingPointer } from '../focus'
import { flushFrameTasks } from '../frame'
import {
  FOCUSABLE_ATTRIBUTE,
  type FocusNode,
  focusLayerAround,
  isInMenu,
  type ListCells,
  nodeOf,
  type Target,
} from '../nodes'
import { findEntryTarget, focusNodesIn } from './entering'
import { isUsingTouch, showFocus } from './touch'

export function startComputerKeys(): void {
  if (isTV()) return
  document.addEventListener('keydown', onKeyDown, true)
  // These listeners run in the capture phase, because overlays stop the propagation of the events.
  document.addEventListener('focusin', followBrowserFocus, true)
  document.addEventListener('pointerdown', notePointerUse, true)
  document.addEventListener('mousedown', notePointerDown, true)
  document.addEventListener('click', ({ detail }) => detail === 0 && noteScreenReaderUse(), true)
  // Ignores movements of 0, which Chromium also reports when the page scrolls under a resting mouse.
  document.addEventListener('mousemove', event => (event.movementX || event.movementY) && notePointerUse(), true)
}

function notePointerUse(): void {
  lastInput = 'pointer'
}

/** Called for clicks without a pointer, as screen readers send them. */
function noteScreenReaderUse(): void {
  lastInput = 'screenReader'
}

/** True while the browser moves its own focus to the element under the pointer. */
let isPointerDown = false

function notePointerDown(): void {
  isPointerDown = true
  setTimeout(() => (isPointerDown = false))
}

/** Moves the application's focus after the browser has moved its own, for example to what a screen reader reads. */
function followBrowserFocus({ target: focusedElement }: FocusEvent): void {
  if (!(focusedElement instanceof Element)) return
  const element = focusedElement.closest<HTMLElement>(`[${FOCUSABLE_ATTRIBUTE}]`)
  const target = element && nodeOf(element)
  if (target?.kind !== 'target') return
  if (target === getCurrentTarget()) {
    // Moves the browser's focus on to the text field in the control. With touch, that would open the on-screen
    // keyboard.
    if (focusedElement === element && lastInput !== 'pointer' && !isUsingTouch()) moveBrowserFocus(target)
    return
  }
  if (!focusedElement.matches(':read-write')) {
    if (isPointerDown || target.element.dataset.keepsFocus !== undefined) return
    lastInput = 'keys'
  }
  // The browser's focus returns if it has moved to a control that a dialog or another page covers.
  if (isObscured(target)) {
    moveBrowserFocus(getCurrentTarget())
    return
  }
  cancelPendingFocus()
  focusTarget(target, { withoutScrolling: true })
}

function moveBrowserFocus(target: Target | undefined): void {
  const element = fieldIn(target?.element) ?? target?.element
  element?.focus({ preventScroll: true })
}

let lastInput: 'keys' | 'screenReader' | 'pointer' | undefined
export const isUsingKeyboard = (): boolean => lastInput === 'keys' || isUsingScreenReader()
/**
 * Whether the last input was a click without a pointer, as screen readers send them. They may be reading any part of
 * the page, whatever has the focus.
 */
export const isUsingScreenReader = (): boolean => lastInput === 'screenReader'

function onKeyDown(event: KeyboardEvent): void {
  // Typed characters don't count here. The name of a key such as Tab is longer than one character.
  if (event.key.length > 1) lastInput = 'keys'
  // While a word is composed, as in Japanese, Tab chooses among the suggestions.
  if (event.isComposing || isShortcut(event)) return
  if (event.key === 'Tab') moveByTab(event)
  else if (event.key.length === 1 && !hasCursor()) {
    fieldIn(getCurrentTarget()?.element)?.focus({ preventScroll: true })
  }
}

const hasCursor = () => document.activeElement?.matches(':read-write') === true
const fieldIn = (element: HTMLElement | undefined) => element?.querySelector<HTMLElement>(':read-write')

/** Whether a letter or digit that is being pressed goes into a text field. */
export const isTypedIntoField = (): boolean => hasCursor() || (!isTV() && Boolean(fieldIn(getCurrentTarget()?.element)))

/**
 * A screen reader sends the keys that move a slider to the slider that it reads, wherever the focus is. So the focus
 * moves there first.
 */
function focusReadSlider(receiver: EventTarget | null | undefined): void {
  if (!(receiver instanceof Element) || receiver === document.activeElement) return
  const node = receiver.getAttribute('role') === 'slider' ? nodeOf(receiver) : undefined
  if (node?.kind === 'target' && !isObscured(node)) focusTarget(node, { withoutScrolling: true })
}

/** Makes the space bar press the focused control, where it doesn't type, scroll or pause playback instead. */
export function toRemoteKey(key: KeyPress): KeyPress {
  if (isTV()) return key
  focusReadSlider(key.event?.target)
  if (key.name !== ' ' || hasCursor()) return key
  const target = getCurrentTarget()
  // While the player's controls are hidden, a placeholder can have the focus. The space bar then goes to the player.
  const isOnButton = isUsingKeyboard() && !target?.isPlaceholder
  if (!isOnButton && target?.element.closest('.player-surface')) return { ...key, name: 'space' }
  if (!target?.onPress || fieldIn(target.element)) return key
  if (!isUsingKeyboard() && target.element.closest('.scrolls-y')) return key
  key.event?.preventDefault()
  lastInput = 'keys'
  return { ...key, name: 'select' }
}

/**
 * Whether the last Tab found no further control. The browser's focus may be on the body for other reasons, such as a
 * click.
 */
let hasLeftPage = false

function moveByTab(event: KeyboardEvent): void {
  flushFrameTasks()
  const from = getCurrentTarget()?.element
  const layer = from && focusLayerAround(from)
  const shown = focusNodesIn(layer?.layer ? layer.element : document.body)
    .flatMap(tabStopsIn)
    .filter(isShown)
  // Tab reaches the menu first, wherever it is in the document.
  const stops = [
    ...shown.filter(({ element }) => isInMenu(element)),
    ...shown.filter(({ element }) => !isInMenu(element)),
  ]
  // A viewer who comes back to the document starts at the first stop, or with Shift at the last.
  const hasReturned = hasLeftPage && document.activeElement === document.body
  const edge = event.shiftKey ? stops.length : -1
  const index = hasReturned ? edge : stops.findIndex(({ element }) => from && element.contains(from))
  // In a dialog Tab starts again at the other end: the browser would go on with the fields behind the dialog.
  const next =
    stops[index + (event.shiftKey ? -1 : 1)] ?? (layer?.layer ? stops.at(event.shiftKey ? -1 : 0) : undefined)
  // Past the last control, Tab is left to the browser.
  hasLeftPage = !next
  if (!next) return
  event.preventDefault()
  showFocus()
  setUsingPointer(false)
  runUserAction(() => {
    const target = findEntryTarget(next, 'now')
    if (!target) return
    focusTarget(target)
    moveBrowserFocus(target)
  })
}

/**
 * The controls inside a focus node at which Tab stops. A menu or a group of choices that has `destinations` is a single
 * stop.
 */
function tabStopsIn(node: FocusNode): FocusNode[] {
  if (node.kind === 'target' || isInMenu(node.element)) return [node]
  const inside = focusNodesIn(node.element)
  if (node.cells) return tabStopsInList(node, node.cells, inside)
  const isChoice = inside.some(({ element }) => element.matches('[aria-current], [aria-checked]'))
  return isChoice || inside.length < 2 ? [node] : inside.flatMap(tabStopsIn)
}

/** In a list of tiles, Tab stops at a single cell. */
function tabStopsInList(list: FocusNode, cells: ListCells, inside: FocusNode[]): FocusNode[] {
  const from = getCurrentTarget()?.element
  const focusedIndex = from && cells.cellOf(from)?.index
  const cellOf = ({ element }: FocusNode) => cells.cellOf(element)?.index
  const isTile = (node: FocusNode) => node.kind === 'target' && cellOf(node) !== undefined
  if (focusedIndex === undefined && inside.every(isTile)) return [list]
  const tiles = inside.filter(isTile)
  const openIndex = focusedIndex ?? cells.entry(undefined) ?? (tiles[0] && cellOf(tiles[0]))
  return inside.filter(node => !isTile(node) || cellOf(node) === openIndex).flatMap(tabStopsIn)
}

function isShown({ element }: FocusNode): boolean {
  const { visibility, opacity } = getComputedStyle(element)
  return element.offsetWidth > 0 && visibility !== 'hidden' && opacity !== '0'
}
