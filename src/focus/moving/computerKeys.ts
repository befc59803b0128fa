// What the keyboard of a computer does beyond the keys of a remote control. Tab leads from one control to the next in
// the order of the page; a row of tiles counts as one, the arrows lead through it. Letters go into the field that has the
// focus, and the space bar presses a button.
import { isTV } from '../../app/device/platform'
import { isShortcut, type KeyPress } from '../../host/input/keys'
import { cancelPendingFocus, focusTarget, getCurrentTarget, isObscured, runUserAction } from '../focus'
import { flushFrameTasks } from '../frame'
import {
  containersAround,
  FOCUSABLE_ATTRIBUTE,
  type FocusNode,
  focusLayerOf,
  isInMenu,
  type ListCells,
  nodeOf,
  type Target,
} from '../nodes'
import { findEntryTarget, focusNodesIn } from './entering'
import { isUsingTouch, showFocus } from './touch'

/** Starts to answer these keys, off televisions. */
export function startComputerKeys(): void {
  if (isTV()) return
  document.addEventListener('keydown', onKeyDown, true)
  // What a dialog holds lets no event out of it.
  document.addEventListener('focusin', followBrowser, true)
  document.addEventListener('pointerdown', notePointer, true)
  document.addEventListener('mousedown', notePress, true)
  document.addEventListener('click', ({ detail }) => detail === 0 && noteScreenReader(), true)
  // A page that scrolls under a resting mouse moves nothing.
  document.addEventListener('mousemove', event => (event.movementX || event.movementY) && notePointer(), true)
}

function notePointer(): void {
  ledBy = 'pointer'
}

/** A screen reader presses without a pointer. */
function noteScreenReader(): void {
  ledBy = 'ear'
}

/** The browser's focus is given to what lies under a mouse or finger. Ours follows with the click, if that is one. */
let isPressing = false

function notePress(): void {
  isPressing = true
  setTimeout(() => (isPressing = false))
}

/**
 * The browser itself leads into a field, from beyond the page or by the arrows over a phone's keyboard, and a screen
 * reader to whatever it reads.
 */
function followBrowser({ target: reached }: FocusEvent): void {
  if (!(reached instanceof Element)) return
  const element = reached.closest<HTMLElement>(`[${FOCUSABLE_ATTRIBUTE}]`)
  const target = element && nodeOf(element)
  if (target?.kind !== 'target') return
  if (target === getCurrentTarget()) {
    // Keys are typed into the field itself. To a finger it would bring the keyboard.
    if (reached === element && ledBy !== 'pointer' && !isUsingTouch()) giveToBrowser(target)
    return
  }
  if (!reached.matches(':read-write')) {
    if (isPressing || target.element.dataset.keepsFocus !== undefined) return
    ledBy = 'keys'
  }
  // The browser knows nothing of what covers the control.
  if (isObscured(target)) {
    giveToBrowser(getCurrentTarget())
    return
  }
  cancelPendingFocus()
  focusTarget(target, { withoutScrolling: true })
}

function giveToBrowser(target: Target | undefined): void {
  const element = fieldIn(target?.element) ?? target?.element
  element?.focus({ preventScroll: true })
}

/** What has led to where the focus is. It also follows the mouse, which may have come to rest anywhere. */
let ledBy: 'keys' | 'ear' | 'pointer' | undefined
export const isUsingKeyboard = (): boolean => ledBy === 'keys' || isUsingScreenReader()
/** What is being read may be anywhere in the page: a screen reader takes the focus along only at some computers. */
export const isUsingScreenReader = (): boolean => ledBy === 'ear'

function onKeyDown(event: KeyboardEvent): void {
  // Characters lead nowhere. The browser's own way back is a shortcut.
  if (event.key.length > 1) ledBy = 'keys'
  // Tab may choose one of the words that are suggested, as in Japanese.
  if (event.isComposing || isShortcut(event)) return
  if (event.key === 'Tab') moveOn(event)
  else if (event.key.length === 1 && !hasCursor()) {
    fieldIn(getCurrentTarget()?.element)?.focus({ preventScroll: true })
  }
}

const hasCursor = () => document.activeElement?.matches(':read-write') === true
const fieldIn = (element: HTMLElement | undefined) => element?.querySelector<HTMLElement>(':read-write')

/** Whether the letter or digit that is being pressed goes into a field by itself. Who listens for it has nothing to do. */
export const isTypedIntoField = (): boolean => hasCursor() || (!isTV() && Boolean(fieldIn(getCurrentTarget()?.element)))

/** A screen reader sends the keys that move a slider to what it reads, wherever the focus is. */
function focusReadSlider(receiver: EventTarget | null | undefined): void {
  if (!(receiver instanceof Element) || receiver === document.activeElement) return
  const node = receiver.getAttribute('role') === 'slider' ? nodeOf(receiver) : undefined
  if (node?.kind === 'target' && !isObscured(node)) focusTarget(node, { withoutScrolling: true })
}

/**
 * The space bar is OK on what keys have led to. In a field it types, and for whoever uses the mouse it scrolls the page or
 * pauses what plays.
 */
export function toRemoteKey(key: KeyPress): KeyPress {
  if (isTV()) return key
  focusReadSlider(key.event?.target)
  if (key.name !== ' ' || hasCursor()) return key
  const target = getCurrentTarget()
  // While the controls are hidden the picture has the focus, which is no button.
  const isOnButton = isUsingKeyboard() && !target?.isPlaceholder
  if (!isOnButton && target?.element.closest('.player-surface')) return { ...key, name: 'space' }
  if (!target?.onPress || fieldIn(target.element)) return key
  if (!isUsingKeyboard() && target.element.closest('.scrolls-y')) return key
  key.event?.preventDefault()
  ledBy = 'keys'
  return { ...key, name: 'select' }
}

/** The last Tab led out of the page. A click beside all controls, too, takes the browser's focus from them. */
let hasLeft = false

function moveOn(event: KeyboardEvent): void {
  flushFrameTasks()
  const from = getCurrentTarget()?.element
  const layer = from && focusLayerOf(containersAround(from))
  const shown = focusNodesIn(layer?.layer ? layer.element : document.body)
    .flatMap(stopsIn)
    .filter(isShown)
  // The menu lies over the pages, and is read before them.
  const units = [
    ...shown.filter(({ element }) => isInMenu(element)),
    ...shown.filter(({ element }) => !isInMenu(element)),
  ]
  // Whoever has left the page with Tab comes back at its other end.
  const isBack = hasLeft && document.activeElement === document.body
  const edge = event.shiftKey ? units.length : -1
  const at = isBack ? edge : units.findIndex(({ element }) => from && element.contains(from))
  // A dialog begins anew: the browser would go on with the fields behind it.
  const next = units[at + (event.shiftKey ? -1 : 1)] ?? (layer?.layer ? units.at(event.shiftKey ? -1 : 0) : undefined)
  // Beyond the last control of a page the browser goes on with what is its own.
  hasLeft = !next
  if (!next) return
  event.preventDefault()
  showFocus()
  runUserAction(() => {
    const target = findEntryTarget(next, 'now')
    if (!target) return
    focusTarget(target)
    giveToBrowser(target)
  })
}

/** Where Tab stops. A menu counts as one, and so does a row in which something is chosen: the arrows lead through them. */
function stopsIn(unit: FocusNode): FocusNode[] {
  if (unit.kind === 'target' || isInMenu(unit.element)) return [unit]
  const inside = focusNodesIn(unit.element)
  if (unit.cells) return stopsInList(unit, unit.cells, inside)
  const isChoice = inside.some(({ element }) => element.matches('[aria-current], [aria-checked]'))
  return isChoice || inside.length < 2 ? [unit] : inside.flatMap(stopsIn)
}

/** Of many tiles it is the one with the focus, and what else its cell holds. Rows of a page are reached one by one. */
function stopsInList(list: FocusNode, cells: ListCells, inside: FocusNode[]): FocusNode[] {
  const from = getCurrentTarget()?.element
  const here = from && cells.placeOf(from)?.index
  const cellOf = ({ element }: FocusNode) => cells.placeOf(element)?.index
  const isTile = (unit: FocusNode) => unit.kind === 'target' && cellOf(unit) !== undefined
  if (here === undefined && inside.every(isTile)) return [list]
  const tiles = inside.filter(isTile)
  const open = here ?? cells.entry(undefined) ?? (tiles[0] && cellOf(tiles[0]))
  return inside.filter(unit => !isTile(unit) || cellOf(unit) === open).flatMap(stopsIn)
}

function isShown({ element }: FocusNode): boolean {
  const { visibility, opacity } = getComputedStyle(element)
  return element.offsetWidth > 0 && visibility !== 'hidden' && opacity !== '0'
}
