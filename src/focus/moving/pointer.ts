// Mouse and touch on what can have the focus: the pointer moves the focus, a click presses. One listener serves the
// whole page, so elements pay nothing for it.
import { LONG_PRESS_MS } from '../../host/input/keys'
import { focusTarget, getCurrentTarget, notePointerInput, runUserAction } from '../focus'
import { flushFrameTasks } from '../frame'
import { isReachable, nodeOf, type Target } from '../nodes'
import { pressGuard } from './remote'
import { startTouch } from './touch'

const MOVED_PX = 10
/** A finger's second tap lands this near to the first. */
const DOUBLE_TAP_PX = 40
/** A finger that comes so soon after a list has moved stops it. However long it rests there, it presses nothing. */
const ROLLING_MS = 100
/** A click that comes so soon after another one is the second half of a double tap. */
const DOUBLE_TAP_MS = 350
/** So long a browser may go on with the fling that it takes a quick drag for. */
const FLING_MS = 3000
/** The click of a tap has come by then. */
const CLICK_MS = 100

let followsPointer = true

/** Whether focus goes to what lies under the mouse. */
export const setFocusOnMouseOver = (follows: boolean): void => {
  followsPointer = follows
}

const unfocusable = new WeakMap<Element, Target>()

/** What can't take the focus can still be pressed by a finger or the mouse. Gives what ends that. */
export function addUnfocusable(target: Target): () => void {
  const { element } = target
  unfocusable.set(element, target)
  return () => void unfocusable.delete(element)
}

/** Of pressables inside each other only the innermost is meant. A caption is part of the first element beside it. */
function pressableAt({ target }: Event): Element | null | undefined {
  const element = target instanceof Element ? target.closest('.pressable, .caption') : null
  return element?.matches('.caption') ? element.parentElement?.firstElementChild : element
}

function pressedAt(event: Event): Target | undefined {
  const element = pressableAt(event)
  return (element && unfocusable.get(element)) ?? targetAt(event)
}

function targetAt(event: Event): Target | undefined {
  const element = pressableAt(event)
  const node = element && nodeOf(element)
  return node?.kind === 'target' && isReachable(node.element) ? node : undefined
}

let held: { target: Target; x: number; y: number; since: number; timer: number; isDone: boolean } | undefined

function letGo(): void {
  if (!held) return
  clearTimeout(held.timer)
  held.timer = 0
}

// Heard on the way down, before any element can keep the event to itself.
const listen = <K extends keyof DocumentEventMap>(name: K, listener: (event: DocumentEventMap[K]) => void) =>
  document.addEventListener(name, listener, true)

let isStarted = false

/** Starts to answer mouse and touch. Calling it again changes nothing. */
export function startPointer(): void {
  if (isStarted) return
  isStarted = true
  startTouch()
  let last = { x: -1, y: -1 }
  listen('mousemove', event => {
    // A page that scrolls under a resting mouse moves nothing.
    const moved = event.screenX !== last.x || event.screenY !== last.y
    last = { x: event.screenX, y: event.screenY }
    // Who types mustn't lose the cursor to a nudge of the mouse.
    if (!moved || !followsPointer || document.activeElement?.matches(':read-write')) return
    const target = targetAt(event)
    if (!target || target === getCurrentTarget() || target.element.dataset.keepsFocus !== undefined) return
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
    notePointerInput()
    letGo()
    const stopsList = isStopping(event)
    // The other buttons have menus of the browser's own, as the first one has on a Mac while Ctrl is held.
    const isOther = event.button > 0 || event.ctrlKey
    const target = stopsList || isOther ? undefined : pressedAt(event)
    held = target && {
      target,
      x: event.clientX,
      y: event.clientY,
      since: event.timeStamp,
      isDone: false,
      timer: window.setTimeout(longPress, LONG_PRESS_MS),
    }
  })
  listen('pointermove', event => {
    if (held && Math.hypot(event.clientX - held.x, event.clientY - held.y) > MOVED_PX) letGo()
  })
  listen('pointerup', ({ timeStamp }) => {
    // A page that was busy has heard of both ends of the press at once.
    if (held?.timer && !held.isDone && timeStamp - held.since >= LONG_PRESS_MS) longPress()
    letGo()
  })
  listen('pointercancel', letGo)
  /** The click before this one, and what it has hit. */
  let clicked: { element: Element; at: number; x: number; y: number } | undefined
  // Whoever has typed meanwhile presses anew.
  listen('keydown', () => {
    clicked = undefined
  })
  listen('click', event => {
    const { timeStamp: at, clientX: x, clientY: y } = event
    const target = pressedAt(event)
    // The finger that was held may lift over a dialog that its long press has opened. Scripts and screen readers click
    // without a pointer.
    const wasLong = held?.isDone && event.detail > 0
    held = undefined
    const before = clicked
    const since = before && event.detail > 0 ? at - before.at : -1
    const isSecond = since >= 0 && since < Math.min(DOUBLE_TAP_MS, pressGuard.ms)
    const isNear = before && Math.hypot(x - before.x, y - before.y) <= DOUBLE_TAP_PX
    // What was hit has gone with its row, dialog or page: the second half would hit what stands there now.
    const isAstray = isSecond && isNear && !isReachable(before.element)
    clicked = { element: (isAstray ? before : target)?.element ?? (event.target as Element), at, x, y }
    if (wasLong || isAstray) event.stopPropagation()
    if (!target || wasLong || isAstray || (target.guarded && isSecond)) return
    flushFrameTasks()
    runUserAction(() => {
      if (!unfocusable.has(target.element)) focusTarget(target, { withoutScrolling: true })
      if (!target.disabled) target.onPress?.()
    })
  })
}

/**
 * A browser takes a quick drag for a fling, even where nothing scrolls, and may swallow the next tap to stop it. To keep
 * it from that would hold back a page that scrolls. So such a tap gets its click here.
 */
function pressSwallowedTaps(isStopping: (event: PointerEvent) => boolean): void {
  let finger: { x: number; y: number; since: number; hasMoved: boolean; stops: boolean } | undefined
  let draggedAt = Number.NEGATIVE_INFINITY
  let press: number | undefined
  let isPressed = false
  listen('pointerdown', event => {
    const { pointerType, clientX: x, clientY: y, timeStamp: since } = event
    isPressed = false
    finger = pointerType === 'touch' ? { x, y, since, hasMoved: false, stops: isStopping(event) } : undefined
  })
  listen('pointermove', ({ clientX, clientY }) => {
    if (finger && Math.hypot(clientX - finger.x, clientY - finger.y) > MOVED_PX) finger.hasMoved = true
  })
  // A finger that scrolls ends with "pointercancel".
  listen('pointerup', ({ target, clientX, clientY, timeStamp }) => {
    if (finger?.hasMoved) draggedAt = timeStamp
    else if (finger && !finger.stops && timeStamp - finger.since < LONG_PRESS_MS && timeStamp - draggedAt < FLING_MS) {
      const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1, clientX, clientY })
      press = window.setTimeout(() => {
        target?.dispatchEvent(click)
        isPressed = true
      }, CLICK_MS)
    }
  })
  listen('click', event => {
    clearTimeout(press)
    // The browser's own comes late after all.
    if (isPressed && event.detail > 0) event.stopImmediatePropagation()
  })
}

function longPress(): void {
  const { target } = held ?? {}
  if (!held || !target?.onLongPress || target.disabled) return
  held.isDone = true
  runUserAction(() => target.onLongPress?.())
}
