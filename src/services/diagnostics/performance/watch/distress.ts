// Lowers the performance tier while the application runs, and ends a probation.
import { isTierDemotionDisabled } from '../../../../base/app/performance/performanceTestSwitch'
import { type PerfTier, tierBelow } from '../../../../base/app/performance/performanceTiers'
import { performanceStore } from '../../../../base/app/stores/performanceStore'
import { applyTier, performanceSession, updatePerfRecord } from '../currentTier'
import { getHarness } from '../harness'
import { withDistress, withTier } from '../record'
import type { PerformanceScorer } from './scorer'
import { sampleFrameBurst, startWatchdog } from './watchdog'

const SAMPLE_MS = 10_000
/** With a smaller share of long frames a suspicion doesn't lower the tier. */
const MIN_LONG_FRAME_SHARE = 0.4

let scorer: PerformanceScorer | undefined

export function watchForDistress(): void {
  const { config } = performanceSession
  if (!config || scorer) return
  scorer = startWatchdog(config.thresholds, {
    onSoftSuspicion: () => void onSoftSuspicion(),
    onCritical: triggerEmergency,
    onCleanSettle: handleCleanSettle,
  })
  const harness = getHarness()
  if (!harness) return
  const { pushDrift } = scorer
  const actions = { pushDrift, triggerEmergency }
  void import('./harnessRuntime').then(runtime => runtime.startDevHarnessRuntime(harness, actions))
}

async function onSoftSuspicion(): Promise<void> {
  const { pinned, source } = performanceStore.getState()
  if (pinned) return
  await ratchetDown()
  if (source !== 'recovery-attempt' || performanceStore.getState().source !== 'ratchet') return
  updatePerfRecord(record => ({ ...record, recoveryFailures: record.recoveryFailures + 1 }))
}

async function ratchetDown(): Promise<void> {
  const before = performanceStore.getState()
  if (isTierDemotionDisabled() || !before.enabled || before.tier === 'lite') return
  if ((await sampleFrameBurst(SAMPLE_MS)) < MIN_LONG_FRAME_SHARE) return
  const { tier, probation, pinned } = performanceStore.getState()
  // The tier may have changed meanwhile for another reason.
  if (pinned || tier !== before.tier || probation !== before.probation) return
  lowerTo(probation ? 'lite' : tierBelow(tier))
}

function lowerTo(tier: PerfTier, pinned = false): void {
  applyTier(tier, 'ratchet', { pinned })
  performanceStore.setState(({ distressCount }) => ({ distressCount: distressCount + 1 }))
  scorer?.notifyRatchet()
  updatePerfRecord(record => withDistress(record, tier))
}

/** Switches to the lightest tier at once, even on a pinned device. */
function triggerEmergency(): void {
  const { enabled, pinned } = performanceStore.getState()
  if (isTierDemotionDisabled() || !enabled) return
  lowerTo('lite', pinned)
  performanceStore.setState(({ emergencyEpoch }) => ({ emergencyEpoch: emergencyEpoch + 1 }))
}

function handleCleanSettle(): void {
  const { probation, source, tier } = performanceStore.getState()
  if (!probation) return
  const isRecovery = source === 'recovery-attempt'
  applyTier(tier, isRecovery ? 'persisted' : 'classifier')
  updatePerfRecord(record => ({
    ...withTier(record, tier),
    probationPassed: true,
    ...(isRecovery && {
      recoveryFailures: 0,
      highConfirmedByRecovery: record.highConfirmedByRecovery || tier === 'high',
    }),
  }))
}
