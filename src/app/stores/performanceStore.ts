// The performance tier in force. Only the performance runtime writes here.
import { type PerfFlags, type PerfTier, TIER_FLAGS } from '../performance/performanceTiers'
import { createStore } from './createStore'

type PerformanceState = {
  enabled: boolean
  tier: PerfTier
  // Why this tier is in force.
  source: string
  sourceDetail: unknown
  // The tier may not be lowered.
  pinned: boolean
  probation: boolean
  flags: PerfFlags
  // Counts the emergencies; features that must stop at once watch it.
  emergencyEpoch: number
  distressCount: number
  signals: Record<string, unknown> | null
  diagnostics: Record<string, unknown> | null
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
