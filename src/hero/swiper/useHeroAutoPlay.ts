// When a hero goes on by itself: on a television only while the viewer rests on its buttons. Elsewhere whatever has the
// focus, but not under the viewer's hand, nor while it is read by keys or by ear, and not where nobody sees it. Nowhere for
// whoever has asked for less motion.
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { HERO_AUTOPLAY_TIMEOUT_MS } from '../../app/constants'
import { isTV } from '../../app/device/platform'
import { useIsCovered } from '../../app/routes/page'
import { getCurrentTarget, getFocusMemory } from '../../focus/focus'
import { isUsingKeyboard, isUsingScreenReader } from '../../focus/moving/computerKeys'
import { focusLayerOf } from '../../focus/nodes'
import { appState } from '../../host/appState'
import { deviceInfo } from '../../host/device'
import { testSwitch } from '../../host/testSwitch'

type Options = {
  root: RefObject<HTMLElement | null>
  /** Each new one has its full time. */
  slide: number
  isPaused: boolean
  heroNotFocusable?: boolean
  /** What has to end before it goes on. */
  leadIn?: () => Animation | undefined
  advance: () => void
}

const switches = testSwitch('hero', { advances: true })

function isSeen(element: HTMLElement | null): boolean {
  const isBehindDialog = Boolean(focusLayerOf(getFocusMemory()?.around ?? [])?.layer)
  if (!element || isBehindDialog || appState() !== 'active') return false
  const { top, height } = element.getBoundingClientRect()
  return top + height / 2 > 0 && top < window.innerHeight
}

/** What a press opens mustn't become another title while the viewer makes up their mind. */
const isBeingRead = (element: HTMLElement | null) =>
  isUsingScreenReader() || (isUsingKeyboard() && element?.contains(getCurrentTarget()?.element ?? null) === true)

/** Neither of the functions that it returns redraws anything. */
export function useHeroAutoPlay({ root, slide, isPaused, heroNotFocusable = false, leadIn, advance }: Options) {
  const runs = !useIsCovered() && !isPaused && switches.advances && !deviceInfo.reducedMotion()
  const followsFocus = isTV() && !heroNotFocusable
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isWanted = useRef(!followsFocus)
  const lead = useRef<Animation>(undefined)
  const latest = useRef({ leadIn, advance, runs })
  latest.current = { leadIn, advance, runs }

  function stop(): void {
    clearTimeout(timer.current)
    lead.current?.cancel()
  }
  function goOn(): void {
    lead.current = latest.current.leadIn?.()
    if (lead.current) lead.current.onfinish = () => latest.current.advance()
    else latest.current.advance()
  }
  function restart(): void {
    stop()
    if (!latest.current.runs || !isWanted.current) return
    const mayGoOn = () => followsFocus || (isSeen(root.current) && !isBeingRead(root.current))
    const tick = () => (mayGoOn() ? goOn() : restart())
    timer.current = setTimeout(tick, HERO_AUTOPLAY_TIMEOUT_MS)
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these begin the wait anew
  useEffect(() => {
    restart()
    return stop
  }, [runs, slide])

  function want(isWantedNow: boolean): void {
    isWanted.current = isWantedNow
    restart()
  }
  const onHand = useEffectEvent((event: Event) => {
    // A finger's pointer leaves when the page begins to scroll, though it is still there.
    if ((event as PointerEvent).pointerType !== 'touch') want(!HAND_ARRIVES.includes(event.type))
  })
  useEffect(() => {
    const element = root.current
    if (isTV() || heroNotFocusable || !element) return
    const names = [...HAND_ARRIVES, ...HAND_LEAVES]
    const listener = (event: Event) => onHand(event)
    for (const name of names) element.addEventListener(name, listener, { passive: true })
    return () => {
      for (const name of names) element.removeEventListener(name, listener)
    }
  }, [root, heroNotFocusable])

  return { restart, setOnButtons: (isOnButtons: boolean) => void (followsFocus && want(isOnButtons)) }
}

const HAND_ARRIVES = ['pointerenter', 'touchstart']
const HAND_LEAVES = ['pointerleave', 'touchend', 'touchcancel']
