// The current performance tier.
import { type PerfFlags, type PerfTier, TIER_FLAGS } from '../performance/performanceTiers'
import { createStore } from './createStore'

/** Device properties from which the tier is chosen. Unknown ones are null. */
export type DeviceSignals = {
  platform: string
  osVersion: string | null
  deviceYear: number | null
  totalRamMb: number | null
  cpuCores: number | null
  model: string | null
  modelId: string | null
  isSetTopBox: boolean
}

type PerfDiagnostics = {
  classifierSource: string
  catalogGroup: string | null
  bucketName: string | null
  classifiedTier: PerfTier | null
  catalogLoaded: boolean
}

export type PerformanceState = {
  enabled: boolean
  tier: PerfTier
  /** Why this tier was chosen. */
  source: string
  /** The group or bucket of devices that determined the tier. */
  sourceDetail: string | null
  /** If true, the tier isn't lowered when the application is slow, but it is in an emergency. */
  pinned: boolean
  probation: boolean
  flags: PerfFlags
  /** The number of performance emergencies. */
  emergencyEpoch: number
  distressCount: number
  signals: DeviceSignals | null
  diagnostics: PerfDiagnostics | null
}

export const PERFORMANCE_STORE_DEFAULTS: Readonly<PerformanceState> = {
  enabled: false,
  tier: 'high',
  source: 'disabled',
  sourceDetail: null,
  pinned: false,
  probation: false,
  flags: TIER_FLAGS.high,
  emergencyEpoch: 0,
  distressCount: 0,
  signals: null,
  diagnostics: null,
}

export const performanceStore = createStore<PerformanceState>(() => ({ ...PERFORMANCE_STORE_DEFAULTS }))

export const usePerformanceStore = performanceStore
