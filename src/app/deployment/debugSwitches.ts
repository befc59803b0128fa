// What a developer has switched on, by the record `debug` of the page's config.js. Everything is off without it.
import type { PerfTier } from '../performance/performanceTiers'
import { config } from './config'

export type DebugSwitches = {
  /** A debug build: the debug window, bug reports, and what drives the performance tiers by hand. */
  debuggable?: boolean
  /** Leaves the debug window out of a debug build, and the changes that were made in it. */
  noDebugWindow?: boolean
  /** Lines about position, buffer and quality in the console. */
  playback?: boolean
  /** Lines about addresses and licences, without their secrets. */
  drm?: boolean
  /** A chart of each start over the player. */
  startTimes?: boolean
  performance?: PerformanceSwitches
}

type PerformanceSwitches = {
  /** Signals and classification are gathered, and the badge shows, also where the tiers are off. */
  SHOW_PERF_DEBUG?: boolean
  USE_LOCAL_DEVICES_CATALOG?: boolean
  RESET_PERF_STATE_ON_BOOT?: boolean
  /** The tiers work even if the descriptor doesn't enable them. */
  FORCE_PERF_ENABLED?: boolean
  /** Only counts in a debug build. */
  harness?: Partial<PerfHarness>
}

/** All times in milliseconds. */
export type PerfHarness = {
  enabled: boolean
  forceTier: PerfTier
  forceProbation: boolean
  /** An emergency this long after Home. */
  brakeAfterHomeMs: number
  softDistressAfterMs: number
  stallAfterMs: number
  stallDurationMs: number
  jankAfterMs: number
  ratchetOnNavigation: boolean
  /** These three are laid over what was found, configured or stored. */
  spoofSignals: Record<string, unknown>
  thresholdOverrides: Record<string, number>
  seedRecord: Record<string, unknown>
  resetPersistedStateOnBoot: boolean
  showBadge: boolean
}

export const debugSwitches = (): DebugSwitches => config('debug')

export const IS_DEBUGABLE = debugSwitches().debuggable === true
