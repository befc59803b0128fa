// The one clock of everything that shows what is on air. It ticks at each full minute while the page is visible, and
// once when the page comes back.
import { useSyncExternalStore } from 'react'
import { appState, onAppState } from '../../host/appState'
import { serviceNow, serviceTime } from './serviceClock'

const MINUTE_MS = 60_000

const listeners = new Set<() => void>()
let timer: ReturnType<typeof setTimeout> | undefined
let stopWatchingPage: (() => void) | undefined

function wind() {
  clearTimeout(timer)
  if (listeners.size > 0 && appState() === 'active') timer = setTimeout(tick, MINUTE_MS - (serviceTime() % MINUTE_MS))
}

function tick() {
  wind()
  if (appState() === 'active') for (const listener of [...listeners]) listener()
}

export function onMinute(listener: () => void): () => void {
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

/** Redraws the caller when a tick changes what `select` gives, so that must not be a new record each time. */
export const useMinuteClock = <Value>(select: (now: number) => Value): Value =>
  useSyncExternalStore(onMinute, () => select(serviceNow()))
