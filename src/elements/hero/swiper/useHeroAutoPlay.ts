// Changes a hero's slides automatically.
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { HERO_AUTOPLAY_TIMEOUT_MS } from '../../../base/app/constants'
import { isTV } from '../../../base/app/device/platform'
import { useIsCovered } from '../../../base/app/routes/page'
import { appState } from '../../../base/host/appState'
import { deviceInfo } from '../../../base/host/device'
import { testSwitch } from '../../../base/host/testSwitch'
import { getCurrentTarget, getFocusMemory } from '../../../kit/focus/focus'
import { isUsingKeyboard, isUsingScreenReader } from '../../../kit/focus/moving/computerKeys'
import { noteAutomaticChange } from '../../../kit/focus/moving/unnoticedChange'
import { focusLayerOf } from '../../../kit/focus/nodes'

type Options = {
  root: RefObject<HTMLElement | null>
  /** A change of the slide restarts the timeout. */
  slide: number
  isPaused: boolean
  heroNotFocusable?: boolean
  /** Starts an animation that has to finish before an automatic change. */
  leadIn?: () => Animation | undefined
  advance: () => void
}

const switches = testSwitch('hero', { advances: true })

function isSeen(element: HTMLElement | null): boolean {
  const isBehindDialog = Boolean(focusLayerOf(getFocusMemory()?.ancestors ?? [])?.layer)
  if (!element || isBehindDialog || appState() !== 'active') return false
  const { top, height } = element.getBoundingClientRect()
  return top + height / 2 > 0 && top < window.innerHeight
}

/** Whether a viewer with a keyboard or screen reader may be reading the slide, or be about to press its buttons. */
const isBeingRead = (element: HTMLElement | null) =>
  isUsingScreenReader() || (isUsingKeyboard() && element?.contains(getCurrentTarget()?.element ?? null) === true)

/** The returned functions restart or stop the timeout without a re-render. */
export function useHeroAutoPlay({ root, slide, isPaused, heroNotFocusable = false, leadIn, advance }: Options) {
  const runs = !useIsCovered() && !isPaused && switches.advances && !deviceInfo.reducedMotion()
  const followsFocus = isTV() && !heroNotFocusable
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isAllowed = useRef(!followsFocus)
  const leadInAnimation = useRef<Animation>(undefined)
  const latest = useRef({ leadIn, advance, runs })
  latest.current = { leadIn, advance, runs }

  function stop(): void {
    clearTimeout(timer.current)
    leadInAnimation.current?.cancel()
  }
  function advanceNow(): void {
    // Right after the change, OK still applies to the previous slide, because that is the one the viewer means.
    const target = getCurrentTarget()
    if (target && root.current?.contains(target.element)) noteAutomaticChange(target.onPress)
    latest.current.advance()
  }
  function startAdvance(): void {
    leadInAnimation.current = latest.current.leadIn?.()
    if (leadInAnimation.current) leadInAnimation.current.onfinish = advanceNow
    else advanceNow()
  }
  function restart(): void {
    stop()
    if (!latest.current.runs || !isAllowed.current) return
    const mayAdvance = () => followsFocus || (isSeen(root.current) && !isBeingRead(root.current))
    const tick = () => (mayAdvance() ? startAdvance() : restart())
    timer.current = setTimeout(tick, HERO_AUTOPLAY_TIMEOUT_MS)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: other changes must not restart the timeout
  useEffect(() => {
    restart()
    return stop
  }, [runs, slide])

  function setAllowed(isAllowedNow: boolean): void {
    isAllowed.current = isAllowedNow
    restart()
  }
  const onPointer = useEffectEvent((event: Event) => {
    // Ignores the pointer events of touches, whose `pointerleave` fires as soon as the page scrolls under the finger.
    if ((event as PointerEvent).pointerType !== 'touch') setAllowed(!POINTER_ENTER_EVENTS.includes(event.type))
  })
  useEffect(() => {
    const element = root.current
    if (isTV() || heroNotFocusable || !element) return
    const names = [...POINTER_ENTER_EVENTS, ...POINTER_LEAVE_EVENTS]
    const listener = (event: Event) => onPointer(event)
    for (const name of names) element.addEventListener(name, listener, { passive: true })
    return () => {
      for (const name of names) element.removeEventListener(name, listener)
    }
  }, [root, heroNotFocusable])

  return { restart, setOnButtons: (isOnButtons: boolean) => void (followsFocus && setAllowed(isOnButtons)) }
}

const POINTER_ENTER_EVENTS = ['pointerenter', 'touchstart']
const POINTER_LEAVE_EVENTS = ['pointerleave', 'touchend', 'touchcancel']
