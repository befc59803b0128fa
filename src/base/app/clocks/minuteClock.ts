// Clocks that tick once a minute while the application is in the foreground, and once when it returns there.
import { useState, useSyncExternalStore } from 'react'
import { appState, onAppState } from '../../host/appState'
import { jitter, VISIBLE_CONTENT_JITTER_MS } from './jitter'
import { serviceTimeMs } from './serviceClock'

const MINUTE_MS = 60_000

function createClock(delayMs: number) {
  const listeners = new Set<() => void>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let stopWatchingPage: (() => void) | undefined
  const time = () => serviceTimeMs() - delayMs

  function scheduleTick() {
    clearTimeout(timer)
    if (listeners.size > 0 && appState() === 'active') timer = setTimeout(tick, MINUTE_MS - (time() % MINUTE_MS))
  }

  function tick() {
    scheduleTick()
    if (appState() === 'active') for (const listener of [...listeners]) listener()
  }

  function onTick(listener: () => void): () => void {
    listeners.add(listener)
    if (!stopWatchingPage) {
      stopWatchingPage = onAppState(tick)
      scheduleTick()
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
const jitteredClock = createClock(jitter(VISIBLE_CONTENT_JITTER_MS))

/** Listeners that send requests should use `onJitteredMinute`. */
export const onMinute = minuteClock.onTick

/** This clock is late by a random delay of up to 30 seconds, to spread the requests of many devices. */
export const onJitteredMinute = jitteredClock.onTick

/** The time of the jittered clock, in unix seconds. */
export const jitteredNow = jitteredClock.now

/** Re-renders when a tick changes the result of `select`, which must be a primitive or keep its identity. */
export const useMinuteClock = <Value>(select: (now: number) => Value): Value =>
  useSyncExternalStore(onMinute, () => select(minuteClock.now()))

/** Returns a clock in unix seconds that is exact when the component mounts, and later up to 30 seconds late. */
export function useJitteredNow(): () => number {
  const [openedAt] = useState(minuteClock.now)
  return () => Math.min(Math.max(openedAt, jitteredNow()), minuteClock.now())
}

/** Like `useMinuteClock`, for results that cause a request when they change. */
export function useJitteredClock<Value>(select: (now: number) => Value): Value {
  const shownTime = useJitteredNow()
  return useSyncExternalStore(onJitteredMinute, () => select(shownTime()))
}
