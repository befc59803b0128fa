// Holds the record of the playing unit. Each start creates a new one, so that late results of an earlier unit can't
// change it, and no position is saved under another unit's name.
import { awakeTimeMs, elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import type { AudioContentState, AudioPlayerType } from './types'

type TimerName = 'retry' | 'stall' | 'seek' | 'resume'

export type PlayingUnit = {
  readonly type: AudioPlayerType
  readonly state: AudioContentState
  /**
   * When the unit was started. This time and `savedAt` are measured with `awakeTimeMs`, all others but `firstPlayedAt`
   * with `elapsedTimeMs`.
   */
  readonly startedAt: number
  savedAt: number
  savedPosition?: number
  /**
   * "loading" lasts from the address lookup until playback begins, and starts again when the stream fails. An
   * "unloaded" unit is loaded again by the next press on play.
   */
  phase: 'loading' | 'playing' | 'unloaded' | 'locked'
  /** Incremented by each load and each failure, so that a load can tell whether it is still the latest. */
  attempt: number
  /**
   * Consecutive stream failures. Reset once the unit has played for a while, or when the listener presses play;
   * `Infinity` once the error was shown.
   */
  failures: number
  /**
   * Why playback will resume automatically after an interruption. "stream": its failed stream is retried; "next": the
   * next unit starts when there is a connection; "system": the system has paused it for a call or another application.
   */
  pendingAutoResume?: 'stream' | 'next' | 'system'
  /** When the unit played for the first time, by `serviceTimeMs`. */
  firstPlayedAt?: number
  /** When the unit began to play after it was last loaded. */
  playsSince?: number
  /** When the unit last played, or when it was started if it hasn't played yet. */
  lastPlayedAt: number
  loadStartedAt?: number
  /** The position in seconds. After a seek it is the new one, even if the engine hasn't reached that yet. */
  position: number
  /** Whether the engine still has to seek to `position`, which it can only do once the stream has loaded. */
  hasPendingSeek?: boolean
  duration: number
  /** Ends the measurement of the listening time and sends its report. */
  endWatchTimeReport?: () => void
  readonly timers: Partial<Record<TimerName, ReturnType<typeof setTimeout>>>
}

let current: PlayingUnit | undefined

export const playingUnit = (): PlayingUnit | undefined => current

export function beginPlayingUnit(type: AudioPlayerType, state: AudioContentState, position: number): PlayingUnit {
  endPlayingUnit()
  const now = awakeTimeMs()
  const initial = {
    phase: 'loading',
    attempt: 0,
    failures: 0,
    duration: 0,
    lastPlayedAt: elapsedTimeMs(),
  } as const satisfies Partial<PlayingUnit>
  current = { ...initial, type, state, position, startedAt: now, savedAt: now, timers: {} }
  return current
}

export function endPlayingUnit(): void {
  for (const timer of Object.values(current?.timers ?? {})) clearTimeout(timer)
  current?.endWatchTimeReport?.()
  current = undefined
}

export function clearTimer({ timers }: PlayingUnit, name: TimerName): void {
  clearTimeout(timers[name])
  delete timers[name]
}

/** Replaces the timer of that name. */
export function setTimer(unit: PlayingUnit, name: TimerName, ms: number, callback: () => void): void {
  clearTimer(unit, name)
  unit.timers[name] = setTimeout(() => {
    delete unit.timers[name]
    callback()
  }, ms)
}
