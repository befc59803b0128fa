// Applies the performance tier, and holds the configuration and record on which it is based.
import { withFlagOverrides } from '../../../base/app/performance/performanceTestSwitch'
import { type PerfTier, PROBATION_FLAGS, TIER_FLAGS } from '../../../base/app/performance/performanceTiers'
import { type PerformanceState, performanceStore } from '../../../base/app/stores/performanceStore'
import { type PerfRecord, savePerfRecord } from './record'
import type { PerfConfig } from './tierConfig'

/** Without a `record`, the tiers are disabled. */
export const performanceSession: { config?: PerfConfig; record?: PerfRecord } = {}

type Options = Partial<Pick<PerformanceState, 'probation' | 'pinned' | 'sourceDetail'>>

export function applyTier(tier: PerfTier, source: string, options: Options = {}): void {
  const { probation = false, pinned = false, sourceDetail = null } = options
  const flags = probation ? PROBATION_FLAGS : (performanceSession.config?.tierFlags ?? TIER_FLAGS)[tier]
  performanceStore.setState({ tier, source, probation, pinned, sourceDetail, flags: withFlagOverrides(flags) })
}

/** Changes the tier without recording it. */
export const devOverrideTier = (tier: PerfTier): void => applyTier(tier, 'dev-override')

export function updatePerfRecord(change: (record: PerfRecord) => PerfRecord): void {
  if (!performanceSession.record) return
  performanceSession.record = change(performanceSession.record)
  void savePerfRecord(performanceSession.record)
}
