// Holds the record of the playing unit. Each start creates a new one, so that late results of an earlier unit can't
// change it, and no position is saved under another unit's name.
import { awakeTimeMs, elapsedTimeMs } from '../../app/clocks/deviceClock'
import type { AudioContentState, AudioPlayerType } from './audioTypes'

type TimerName = 'retry' | 'stall' | 'seek' | 'resume'

export type PlayingUnit = {
  readonly type: AudioPlayerType
  readonly state: AudioContentState
  /** By `awakeTimeMs`, like `savedAt`. All other times are by `elapsedTimeMs`. */
  readonly startedAt: number
  savedAt: number
  savedPosition?: number
  /**
   * "loading" lasts from the address lookup until playback begins, and starts again when the stream fails. When it is
   * "unloaded", the next press on play loads it again.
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
  /** When it played for the first time. */
  firstPlayedAt?: number
  /** When it began to play after the last failure. */
  playsSince?: number
  /** When it last played, or else when it was started. */
  lastPlayedAt: number
  loadStartedAt?: number
  /** In seconds. After a seek, the new position, even if the engine hasn't got there yet. */
  position: number
  /** A seek came before the engine had loaded the stream, and is applied once it has. */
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
