// The clocks of open pages. They tick once a minute while the page is visible, and once when the page comes back.
import { useState, useSyncExternalStore } from 'react'
import { appState, onAppState } from '../../host/appState'
import { serviceTime } from './serviceClock'
import { SEEN_WITHIN_MS, spread } from './spread'

const MINUTE_MS = 60_000

function createClock(behindMs: number) {
  const listeners = new Set<() => void>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let stopWatchingPage: (() => void) | undefined
  const time = () => serviceTime() - behindMs

  function wind() {
    clearTimeout(timer)
    if (listeners.size > 0 && appState() === 'active') timer = setTimeout(tick, MINUTE_MS - (time() % MINUTE_MS))
  }

  function tick() {
    wind()
    if (appState() === 'active') for (const listener of [...listeners]) listener()
  }

  function onTick(listener: () => void): () => void {
    listeners.add(listener)
    if (!stopWatchingPage) {
      stopWatchingPage = onAppState(tick)
      wind()
    }
    return () => {
      listeners.delete(listener)
      if (listeners.size > 0) return
      clearTimeout(timer)
      stopWatchingPage?.()
      stopWatchingPage = undefined
    }
  }

  return { onTick, now: () => Math.floor(time() / 1000) }
}

const minuteClock = createClock(0)
const ownClock = createClock(spread(SEEN_WITHIN_MS))

/** The one clock of what only shows the time, or what is on air by it. It ticks at each full minute. */
export const onMinute = minuteClock.onTick

/** The one of everything that asks for a file or a picture when its time comes. On each device it is behind by another span. */
export const onOwnMinute = ownClock.onTick

/** In unix seconds. What a press does goes by `serviceNow()`. */
export const ownNow = ownClock.now

/** Redraws the caller when a tick changes what `select` gives, so that must not be a new record each time. */
export const useMinuteClock = <Value>(select: (now: number) => Value): Value =>
  useSyncExternalStore(onMinute, () => select(minuteClock.now()))

/**
 * The time for which a page shows what is on air, titles and pictures alike. Whoever opens it sees the present; what is open
 * follows at this device's own moment.
 */
export function useShownTime(): () => number {
  const [openedAt] = useState(minuteClock.now)
  return () => Math.min(Math.max(openedAt, ownNow()), minuteClock.now())
}

/** The same as `useMinuteClock` for what is asked for when it changes. */
export function useOwnClock<Value>(select: (now: number) => Value): Value {
  const shownTime = useShownTime()
  return useSyncExternalStore(onOwnMinute, () => select(shownTime()))
}
