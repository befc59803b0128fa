// The performance tier in force. Only src/diagnostics/service/performance writes here.
import { type PerfFlags, type PerfTier, TIER_FLAGS } from '../performance/performanceTiers'
import { createStore } from './createStore'

/** What tells how strong the device is; null for what it keeps to itself. */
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
  /** Why this tier is in force. */
  source: string
  /** The group or bucket of devices that decided. */
  sourceDetail: string | null
  /** The tier is lowered in an emergency only. */
  pinned: boolean
  probation: boolean
  flags: PerfFlags
  /** Counts the emergencies; features that must stop at once watch it. */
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
