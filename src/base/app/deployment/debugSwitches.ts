// Switches for developers, from the `debug` record of config.js.
import type { PerfTier } from '../performance/performanceTiers'
import { config } from './config'

export type DebugSwitches = {
  /** Marks a debug build. */
  debuggable?: boolean
  /** Turns off the debug window of a debug build. */
  noDebugWindow?: boolean
  /** Logs the state of playback to the console. */
  playback?: boolean
  /** Logs details of DRM to the console. */
  drm?: boolean
  /** Shows how long the steps of a player's start took. */
  startTimes?: boolean
  performance?: PerformanceSwitches
}

type PerformanceSwitches = {
  /** Shows the performance badge. */
  SHOW_PERF_DEBUG?: boolean
  USE_LOCAL_DEVICES_CATALOG?: boolean
  RESET_PERF_STATE_ON_BOOT?: boolean
  /** Enables the performance tiers, even if the operator's descriptor doesn't. */
  FORCE_PERF_ENABLED?: boolean
  /** Ignored outside debug builds. */
  harness?: Partial<PerfHarness>
}

/** Simulates slow devices, to test the performance tiers. */
export type PerfHarness = {
  enabled: boolean
  forceTier: PerfTier
  forceProbation: boolean
  /** Triggers a performance emergency this long after Home is expected to be open. */
  brakeAfterHomeMs: number
  softDistressAfterMs: number
  stallAfterMs: number
  stallDurationMs: number
  jankAfterMs: number
  ratchetOnNavigation: boolean
  /**
   * `spoofSignals` replaces the detected device properties, `thresholdOverrides` the configured thresholds, and
   * `seedRecord` the stored record of earlier sessions.
   */
  spoofSignals: Record<string, unknown>
  thresholdOverrides: Record<string, number>
  seedRecord: Record<string, unknown>
  resetPersistedStateOnBoot: boolean
  showBadge: boolean
}

export const debugSwitches = (): DebugSwitches => config('debug')

export const IS_DEBUGABLE = debugSwitches().debuggable === true
