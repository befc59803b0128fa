// Holds the record of the playing unit, which the next start replaces.
import { awakeTimeMs, elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import type { AudioContentState, AudioPlayerType } from './types'

type TimerName = 'retry' | 'stall' | 'seek' | 'resume'

export type PlayingUnit = {
  readonly type: AudioPlayerType
  readonly state: AudioContentState
  /** `startedAt` and `savedAt` are measured with `awakeTimeMs`. */
  readonly startedAt: number
  savedAt: number
  savedPosition?: number
  /** An "unloaded" unit has to be loaded again before it can play. */
  phase: 'loading' | 'playing' | 'unloaded' | 'locked'
  /** A load whose `attempt` is no longer the current one is outdated, and its result is ignored. */
  attempt: number
  /** Consecutive stream failures, or `Infinity` once the error was shown. */
  failures: number
  /**
   * Why playback may resume automatically: after a failed stream, at the next unit once there is a connection, or after
   * an interruption such as a call.
   */
  pendingAutoResume?: 'stream' | 'next' | 'system'
  /** When the unit played for the first time, by `serviceTimeMs`. */
  firstPlayedAt?: number
  /** When the unit began to play after it was last loaded. */
  playsSince?: number
  /** When `position` was last read from the engine, or when the unit was started. */
  lastPlayedAt: number
  loadStartedAt?: number
  /** The position in seconds, which a seek changes before the engine has reached it. */
  position: number
  /** Whether the engine still has to seek to `position` once the stream has loaded. */
  hasPendingSeek?: boolean
  duration: number
  /** Ends the measurement of the listening time. */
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
