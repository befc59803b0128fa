// The unit that is in the engine. Each has a record of its own, so that a position is never stored under another's name
// and what comes late for an earlier one changes nothing.
import type { AudioContentState, AudioPlayerType } from './audioTypes'

type TimerName = 'retry' | 'stall' | 'seek' | 'resume'

export type PlayingUnit = {
  readonly type: AudioPlayerType
  readonly state: AudioContentState
  /** By the page's own clock, as `savedAt`: the one on the wall may be set back, and nothing would be stored any more. */
  readonly startedAt: number
  savedAt: number
  savedPosition?: number
  /** "loading" lasts from the search for an address until it sounds, and begins again after a break. */
  phase: 'loading' | 'running' | 'broken' | 'locked'
  /** Each try to load it has a number. */
  attempt: number
  /** Breaks in a row, until it has sounded for a while or the listener presses play. `Infinity`: it has given up. */
  breaks: number
  /**
   * What it goes on with by itself: its own stream or the next unit, when there is a connection, or what the system has
   * paused, for a call or another application. A pause ends that.
   */
  awaits?: 'stream' | 'next' | 'system'
  /** When it was first heard, and when again after the last break: milliseconds since the epoch. */
  heardAt?: number
  soundsSince?: number
  /** When it was last heard, or was to begin. */
  soundedAt: number
  /** When it was last asked for. */
  loadedAt?: number
  /** Seconds: where it is, or where a seek will take it. */
  position: number
  /** A seek has come while the engine was loading, and is carried out when it has. */
  seeksWhenLoaded?: boolean
  duration: number
  /** Sends the report of how long it was heard. */
  endViewing?: () => void
  readonly timers: Partial<Record<TimerName, ReturnType<typeof setTimeout>>>
}

let current: PlayingUnit | undefined

export const playingUnit = (): PlayingUnit | undefined => current

export function beginPlayingUnit(type: AudioPlayerType, state: AudioContentState, position: number): PlayingUnit {
  endPlayingUnit()
  const now = performance.now()
  const fresh = { phase: 'loading', attempt: 0, breaks: 0, duration: 0, soundedAt: Date.now() } as const
  current = { ...fresh, type, state, position, startedAt: now, savedAt: now, timers: {} }
  return current
}

export function endPlayingUnit(): void {
  for (const timer of Object.values(current?.timers ?? {})) clearTimeout(timer)
  current?.endViewing?.()
  current = undefined
}

export function clearTimer({ timers }: PlayingUnit, name: TimerName): void {
  clearTimeout(timers[name])
  delete timers[name]
}

/** Replaces the timer of that name. */
export function setTimer(unit: PlayingUnit, name: TimerName, ms: number, then: () => void): void {
  clearTimer(unit, name)
  unit.timers[name] = setTimeout(() => {
    delete unit.timers[name]
    then()
  }, ms)
}
