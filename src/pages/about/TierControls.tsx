import { TIER_ORDER } from '../../base/app/performance/performanceTiers'
import { usePerformanceStore } from '../../base/app/stores/performanceStore'
import { devOverrideTier } from '../../services/diagnostics/performance/currentTier'
import { blockThread } from '../../services/diagnostics/performance/watch/blockThread'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsRow } from '../settings/cards/SettingsRow'

const STALL_MS = 3000

/** Developer controls that change the performance tier, and block the main thread to test the watchdog. */
export function TierControls() {
  const tier = usePerformanceStore(state => state.tier)
  const next = TIER_ORDER[(TIER_ORDER.indexOf(tier) + 1) % TIER_ORDER.length]!
  return (
    <>
      <SettingsCard testID="about_force_tier" onPress={() => devOverrideTier(next)}>
        <SettingsRow label="Force tier (tap to cycle)" value={tier} />
      </SettingsCard>
      <SettingsCard testID="about_stall" onPress={() => blockThread(STALL_MS)}>
        <SettingsRow label="Inject 3s stall" value="tap twice within 60s" />
      </SettingsCard>
    </>
  )
}
