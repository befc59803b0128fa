import { useRef, useSyncExternalStore } from 'react'
import { onJitteredMinute, useShownTime } from '../../../app/clocks/minuteClock'
import { epgStore } from '../../../app/stores/epgStore'
import { profileStore } from '../../../app/stores/profileStore'

function subscribe(listener: () => void) {
  const stops = [profileStore.subscribe(listener), epgStore.subscribe(listener), onJitteredMinute(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

/**
 * Facts that follow from the profile, the guide and the time. Every tile has some, so the caller is redrawn, and the
 * facts get a new identity, only when one of the values that `visible` lists is another.
 */
export function useProgressSelector<Facts>(
  compute: (now: number) => Facts,
  visible: (facts: Facts) => unknown[],
): Facts {
  const shownTime = useShownTime()
  const last = useRef<{ facts: Facts; values: unknown[] }>(undefined)
  return useSyncExternalStore(subscribe, () => {
    const facts = compute(shownTime())
    const values = visible(facts)
    if (!last.current?.values.every((value, index) => Object.is(value, values[index]))) last.current = { facts, values }
    return last.current.facts
  })
}
