// Switches for developers, from the `debug` record of the page's config.js. Without that record, all are off.
import type { PerfTier } from '../performance/performanceTiers'
import { config } from './config'

export type DebugSwitches = {
  /** Marks a debug build. It has the debug window and bug reports, and accepts the settings in `harness`. */
  debuggable?: boolean
  /** Turns off the debug window of a debug build, and ignores the overrides that were made in it. */
  noDebugWindow?: boolean
  /** Logs position, buffer and quality to the console. */
  playback?: boolean
  /** Logs stream addresses and DRM licence requests to the console, without their secrets. */
  drm?: boolean
  /** Shows a chart of how long each step of starting playback took. */
  startTimes?: boolean
  performance?: PerformanceSwitches
}

type PerformanceSwitches = {
  /** Classifies the device and shows the performance badge, even if the operator hasn't enabled the tiers. */
  SHOW_PERF_DEBUG?: boolean
  USE_LOCAL_DEVICES_CATALOG?: boolean
  RESET_PERF_STATE_ON_BOOT?: boolean
  /** Enables the performance tiers, even if the operator's descriptor doesn't. */
  FORCE_PERF_ENABLED?: boolean
  /** Ignored outside debug builds. */
  harness?: Partial<PerfHarness>
}

/** Simulates slow devices, to test the performance tiers. All times are in milliseconds. */
export type PerfHarness = {
  enabled: boolean
  forceTier: PerfTier
  forceProbation: boolean
  /** Triggers a performance emergency this long after Home has opened. */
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

/** Whether this is a debug build. */
export const IS_DEBUGABLE = debugSwitches().debuggable === true
