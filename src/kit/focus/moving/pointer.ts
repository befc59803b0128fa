// Handles mouse and touch: the pointer moves the focus, a click presses.
import { LONG_PRESS_MS } from '../../../base/host/input/keys'
import { focusTarget, getCurrentTarget, runUserAction, setUsingPointer } from '../focus'
import { flushFrameTasks } from '../frame'
import { isReachable, nodeOf, type Target } from '../nodes'
import { forwardWheelToPage } from '../scrolling/forwardWheelToPage'
import { pressGuard } from './remote'
import { hideFocusOnTouch } from './touch'

const MOVED_PX = 10
/**
 * The second half of a double tap within this distance doesn't press what has replaced the target of the first half.
 */
const DOUBLE_TAP_PX = 40
/** A touch within this time after something has scrolled counts as stopping that, and makes no long press. */
const ROLLING_MS = 100
/** Between the two clicks of a double tap, less than this time passes. */
const DOUBLE_TAP_MS = 350
/** For this long after a quick drag, Chromium may assume that the page is still scrolling, and swallow a tap. */
const FLING_MS = 3000
/** A tap after a drag counts as swallowed if the browser hasn't sent its click within this time. */
const CLICK_MS = 100

let followsPointer = true

export const setFocusFollowsMouse = (follows: boolean): void => {
  followsPointer = follows
}

const unfocusable = new WeakMap<Element, Target>()

/** Registers an element that can't have the focus, but can be pressed by touch or mouse. */
export function addPressOnlyTarget(target: Target): () => void {
  const { element } = target
  unfocusable.set(element, target)
  return () => void unfocusable.delete(element)
}

/** The innermost pressable element at the pointer. A press on a caption counts for the caption's first sibling. */
function pressableAt({ target }: Pick<Event, 'target'>): Element | null | undefined {
  const element = target instanceof Element ? target.closest('.pressable, .caption') : null
  return element?.matches('.caption') ? element.parentElement?.firstElementChild : element
}

function pressedAt(event: Event): Target | undefined {
  const element = pressableAt(event)
  return (element && unfocusable.get(element)) ?? targetAt(event)
}

function targetAt(event: Pick<Event, 'target'>): Target | undefined {
  const element = pressableAt(event)
  const node = element && nodeOf(element)
  return node?.kind === 'target' && isReachable(node.element) ? node : undefined
}

/** The overlay around what the event hits, such as a dialog. */
const overlayAt = ({ target }: Event): Element | null => (target instanceof Element ? target.closest('.overlay') : null)

/** Undefined while the mouse is outside the window, and after a touch has ended. */
let position: { x: number; y: number } | undefined

/** Correct even when the page has just scrolled under a resting mouse, which browsers report late or never. */
const elementUnderPointer = (): Element | null => (position ? document.elementFromPoint(position.x, position.y) : null)

export const targetUnderPointer = (): Target | undefined => targetAt({ target: elementUnderPointer() })

export function isUnderPointer(element: Element | null | undefined): boolean {
  const pointed = elementUnderPointer()
  return pointed !== null && element?.contains(pointed) === true
}

/** Scrolling moves elements away from a pointer that rests. */
const POINTED_EVENTS = ['pointermove', 'pointerout', 'scroll']

/** Calls `listener` whenever another element may be under the pointer. Returns a function that ends this. */
export function onElementUnderPointerChange(listener: () => void): () => void {
  for (const name of POINTED_EVENTS) document.addEventListener(name, listener, true)
  return () => {
    for (const name of POINTED_EVENTS) document.removeEventListener(name, listener, true)
  }
}

let press: { target: Target; x: number; y: number; since: number; timer: number; isDone: boolean } | undefined

function cancelLongPress(): void {
  if (!press) return
  clearTimeout(press.timer)
  press.timer = 0
}

// Listens in the capture phase, before any element can stop the propagation.
const listen = <K extends keyof DocumentEventMap>(name: K, listener: (event: DocumentEventMap[K]) => void) =>
  document.addEventListener(name, listener, true)

let isStarted = false

export function startPointerInput(): void {
  if (isStarted) return
  isStarted = true
  hideFocusOnTouch()
  document.addEventListener('wheel', forwardWheelToPage, { passive: true })
  let last = { x: -1, y: -1 }
  listen('mousemove', event => {
    // Whether the mouse itself has moved: Chromium also sends `mousemove` when the page scrolls under a resting mouse.
    const moved = event.screenX !== last.x || event.screenY !== last.y
    last = { x: event.screenX, y: event.screenY }
    // A viewer who is typing mustn't lose the cursor because the mouse was nudged.
    if (!moved || !followsPointer || document.activeElement?.matches(':read-write')) return
    const target = targetAt(event)
    if (!target || target.element.dataset.keepsFocus !== undefined) return
    setUsingPointer(true)
    if (target === getCurrentTarget()) return
    runUserAction(() => focusTarget(target, { withoutScrolling: true }))
  })
  let scrolledAt = Number.NEGATIVE_INFINITY
  listen('scroll', event => {
    scrolledAt = event.timeStamp
  })
  const isStopping = ({ pointerType, timeStamp }: PointerEvent) =>
    pointerType === 'touch' && timeStamp - scrolledAt < ROLLING_MS
  pressSwallowedTaps(isStopping)
  listen('pointerdown', event => {
    setUsingPointer(true)
    cancelLongPress()
    const stopsList = isStopping(event)
    // On a Mac, a click with Ctrl opens the context menu.
    const opensMenu = event.button > 0 || event.ctrlKey
    const target = stopsList || opensMenu ? undefined : pressedAt(event)
    press = target && {
      target,
      x: event.clientX,
      y: event.clientY,
      since: event.timeStamp,
      isDone: false,
      timer: window.setTimeout(longPress, LONG_PRESS_MS),
    }
  })
  listen('pointerout', ({ relatedTarget }) => {
    if (!relatedTarget) position = undefined
  })
  listen('pointermove', event => {
    position = { x: event.clientX, y: event.clientY }
    if (press && Math.hypot(event.clientX - press.x, event.clientY - press.y) > MOVED_PX) cancelLongPress()
  })
  listen('pointerup', ({ timeStamp }) => {
    // A press can also become a long press here: if the page was busy, it receives the start and the end of a press
    // together, before the timer could run.
    if (press?.timer && !press.isDone && timeStamp - press.since >= LONG_PRESS_MS) longPress()
    cancelLongPress()
  })
  listen('pointercancel', cancelLongPress)
  let lastClick: { element: Element; overlay: Element | null; at: number; x: number; y: number } | undefined
  // After a key press, the next click isn't the second half of a double tap.
  listen('keydown', () => {
    lastClick = undefined
  })
  listen('click', event => {
    const { timeStamp: at, clientX: x, clientY: y } = event
    const target = pressedAt(event)
    // The click that ends a long press is ignored, because it may hit the dialog that the long press has opened. Clicks
    // of screen readers have no pointer, and `detail` 0.
    const endsLongPress = press?.isDone && event.detail > 0
    press = undefined
    const previous = lastClick
    const since = previous && event.detail > 0 ? at - previous.at : -1
    const isSecond = since >= 0 && since < Math.min(DOUBLE_TAP_MS, pressGuard.ms)
    const isNear = previous && Math.hypot(x - previous.x, y - previous.y) <= DOUBLE_TAP_PX
    // The first half of the double tap removed or covered what it hit, such as a row or a dialog. The second half
    // mustn't press what appeared in its place.
    const overlay = overlayAt(event)
    const hitsReplacement = isSecond && isNear && (!isReachable(previous.element) || overlay !== previous.overlay)
    const element = target?.element ?? (event.target as Element)
    lastClick = hitsReplacement ? { ...previous, at, x, y } : { element, overlay, at, x, y }
    if (endsLongPress || hitsReplacement) event.stopPropagation()
    if (!target || endsLongPress || hitsReplacement || (target.guarded && isSecond)) return
    flushFrameTasks()
    runUserAction(() => {
      if (!unfocusable.has(target.element)) focusTarget(target, { withoutScrolling: true })
      if (!target.disabled) target.onPress?.()
    })
  })
}

/**
 * After a quick drag, Chromium may assume that the page is scrolling, even where nothing can, and swallow the next tap
 * to stop it. Such a tap gets its click here.
 */
function pressSwallowedTaps(isStopping: (event: PointerEvent) => boolean): void {
  let finger: { x: number; y: number; since: number; hasMoved: boolean; stops: boolean } | undefined
  let draggedAt = Number.NEGATIVE_INFINITY
  let clickTimer: number | undefined
  let hasClicked = false
  listen('pointerdown', event => {
    const { pointerType, clientX: x, clientY: y, timeStamp: since } = event
    hasClicked = false
    finger = pointerType === 'touch' ? { x, y, since, hasMoved: false, stops: isStopping(event) } : undefined
  })
  listen('pointermove', ({ clientX, clientY }) => {
    if (finger && Math.hypot(clientX - finger.x, clientY - finger.y) > MOVED_PX) finger.hasMoved = true
  })
  // Touches that scroll the page don't arrive here, because they end with `pointercancel`.
  listen('pointerup', ({ target, clientX, clientY, timeStamp }) => {
    if (finger?.hasMoved) draggedAt = timeStamp
    else if (finger && !finger.stops && timeStamp - finger.since < LONG_PRESS_MS && timeStamp - draggedAt < FLING_MS) {
      const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1, clientX, clientY })
      clickTimer = window.setTimeout(() => {
        target?.dispatchEvent(click)
        hasClicked = true
      }, CLICK_MS)
    }
  })
  listen('click', event => {
    clearTimeout(clickTimer)
    // The browser's own click is ignored if it comes after the one that has replaced it.
    if (hasClicked && event.detail > 0) event.stopImmediatePropagation()
  })
}

function longPress(): void {
  const { target } = press ?? {}
  if (!press || !target?.onLongPress || target.disabled) return
  press.isDone = true
  runUserAction(() => target.onLongPress?.())
}
