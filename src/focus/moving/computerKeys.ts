// What the keyboard of a computer does beyond the keys of a remote control. Tab leads from one control to the next in
// the order of the page; a list counts as one, the arrows lead through it. Letters go into the field that has the focus,
// and the space bar presses a button.
import { isTV } from '../../app/device/platform'
import { isShortcut, type KeyPress } from '../../host/input/keys'
import { answer, focusTarget, getCurrentTarget, isBehind, overrule } from '../focus'
import { runWaiting } from '../frame'
import { containersAround, isInMenu, layerOf, type Node, nodeOf, TARGET, type Target } from '../nodes'
import { enter, unitsIn } from './entering'
import { isTouched, showFocus } from './touch'

/** Starts to answer these keys, off televisions. */
export function startComputerKeys(): void {
  if (isTV()) return
  document.addEventListener('keydown', onKeyDown, true)
  document.addEventListener('focusin', followBrowser)
  document.addEventListener('pointerdown', notePointer, true)
  document.addEventListener('mousedown', notePress, true)
  // A page that scrolls under a resting mouse moves nothing.
  document.addEventListener('mousemove', event => (event.movementX || event.movementY) && notePointer(), true)
}

function notePointer(): void {
  ledBy = 'pointer'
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
  const element = reached.closest<HTMLElement>(`[${TARGET}]`)
  const target = element && nodeOf(element)
  if (target?.kind !== 'target') return
  if (target === getCurrentTarget()) {
    // Keys are typed into the field itself. To a finger it would bring the keyboard.
    if (reached === element && ledBy !== 'pointer' && !isTouched()) giveToBrowser(target)
    return
  }
  if (!reached.matches(':read-write')) {
    if (isPressing || target.element.dataset.keepsFocus !== undefined) return
    ledBy = 'keys'
  }
  // The browser knows nothing of what covers the control.
  if (isBehind(target)) {
    giveToBrowser(getCurrentTarget())
    return
  }
  overrule()
  focusTarget(target, { withoutScrolling: true })
}

function giveToBrowser(target: Target | undefined): void {
  const element = fieldIn(target?.element) ?? target?.element
  element?.focus({ preventScroll: true })
}

/** What has led to where the focus is. It also follows the mouse, which may have come to rest anywhere. */
let ledBy: 'keys' | 'pointer' | undefined
export const isLedByKeys = (): boolean => ledBy === 'keys'

function onKeyDown(event: KeyboardEvent): void {
  // Tab may choose one of the words that are suggested, as in Japanese.
  if (event.isComposing || isShortcut(event)) return
  if (['Tab', 'Enter'].includes(event.key) || event.key.startsWith('Arrow')) ledBy = 'keys'
  if (event.key === 'Tab') moveOn(event)
  else if (event.key.length === 1 && !hasCursor()) {
    fieldIn(getCurrentTarget()?.element)?.focus({ preventScroll: true })
  }
}

const hasCursor = () => document.activeElement?.matches(':read-write') === true
const fieldIn = (element: HTMLElement | undefined) => element?.querySelector<HTMLElement>(':read-write')

/** Whether the letter or digit that is being pressed goes into a field by itself. Who listens for it has nothing to do. */
export const isTypedIntoField = (): boolean => hasCursor() || (!isTV() && Boolean(fieldIn(getCurrentTarget()?.element)))

/**
 * The space bar is OK on what keys have led to. In a field it types, and for whoever uses the mouse it scrolls the page or
 * pauses what plays.
 */
export function asOnRemote(key: KeyPress): KeyPress {
  if (key.name !== ' ' || isTV() || hasCursor()) return key
  const target = getCurrentTarget()
  // While the controls are hidden the picture has the focus, which is no button.
  const isOnButton = isLedByKeys() && !target?.standsIn
  if (!isOnButton && target?.element.closest('.player-surface')) return { ...key, name: 'space' }
  if (!target?.onPress || fieldIn(target.element)) return key
  if (!isLedByKeys() && target.element.closest('.scrolls-y')) return key
  key.event?.preventDefault()
  ledBy = 'keys'
  return { ...key, name: 'select' }
}

/** The last Tab led out of the page. A click beside all controls, too, takes the browser's focus from them. */
let hasLeft = false

function moveOn(event: KeyboardEvent): void {
  runWaiting()
  const from = getCurrentTarget()?.element
  const layer = from && layerOf(containersAround(from))
  const shown = unitsIn(layer?.layer ? layer.element : document.body)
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
  answer(() => {
    const target = enter(next, 'now')
    if (!target) return
    focusTarget(target)
    giveToBrowser(target)
  })
}

/** A field and the buttons at its end are reached one by one. */
const stopsIn = (unit: Node): Node[] =>
  unit.kind === 'container' && !unit.cells && fieldIn(unit.element) ? unitsIn(unit.element).flatMap(stopsIn) : [unit]

const isShown = ({ element }: Node) => element.offsetWidth > 0 && getComputedStyle(element).visibility !== 'hidden'
