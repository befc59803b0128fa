import { useRef, useSyncExternalStore } from 'react'
import { onJitteredMinute, useJitteredNow } from '../../../base/app/clocks/minuteClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'

function subscribe(listener: () => void) {
  const stops = [profileStore.subscribe(listener), epgStore.subscribe(listener), onJitteredMinute(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

/**
 * Selects values that depend on the profile, the guide and the time. The caller re-renders when a value that `visible`
 * returns has changed.
 */
export function useProgressSelector<Result>(
  select: (now: number) => Result,
  visible: (result: Result) => unknown[],
): Result {
  const shownTime = useJitteredNow()
  const previous = useRef<{ result: Result; values: unknown[] }>(undefined)
  return useSyncExternalStore(subscribe, () => {
    const result = select(shownTime())
    const values = visible(result)
    if (!previous.current?.values.every((value, index) => Object.is(value, values[index])))
      previous.current = { result, values }
    return previous.current.result
  })
}
