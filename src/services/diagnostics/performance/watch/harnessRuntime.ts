// Simulates a slow device, to test how the performance tiers react.
import { awakeTimeMs } from '../../../../base/app/clocks/deviceClock'
import type { PerfHarness } from '../../../../base/app/deployment/debugSwitches'
import { tierBelow } from '../../../../base/app/performance/performanceTiers'
import { navigationStore } from '../../../../base/app/stores/navigationStore'
import { performanceStore } from '../../../../base/app/stores/performanceStore'
import { applyTier } from '../currentTier'
import { blockThread } from './blockThread'

const HOME_AFTER_MS = 3000
const STALL_AGAIN_MS = 5000
const STALL_MS = 2500

type Actions = { pushDrift: (lateMs: number) => void; triggerEmergency: () => void }

export function startDevHarnessRuntime(harness: Partial<PerfHarness>, { pushDrift, triggerEmergency }: Actions): void {
  const { brakeAfterHomeMs, softDistressAfterMs, stallAfterMs, stallDurationMs = STALL_MS, jankAfterMs } = harness
  if (isSet(brakeAfterHomeMs)) setTimeout(triggerEmergency, HOME_AFTER_MS + brakeAfterHomeMs)
  if (isSet(softDistressAfterMs)) {
    repeatInTier({ after: softDistressAfterMs, every: 500, atMost: 90_000 }, () => pushDrift(400))
  }
  if (isSet(stallAfterMs)) {
    setTimeout(blockThread, stallAfterMs, stallDurationMs)
    setTimeout(blockThread, stallAfterMs + STALL_AGAIN_MS, stallDurationMs)
  }
  if (isSet(jankAfterMs)) repeatInTier({ after: jankAfterMs, every: 270, atMost: 60_000 }, () => blockThread(250))
  if (harness.ratchetOnNavigation) {
    navigationStore.subscribe(({ isNavigating }, before) => {
      const { tier } = performanceStore.getState()
      if (isNavigating && !before.isNavigating && tier !== 'lite') applyTier(tierBelow(tier), 'dev-override')
    })
  }
}

/** A setting can be disabled with null. */
const isSet = (ms: number | null | undefined): ms is number => typeof ms === 'number'

type Timing = { after: number; every: number; atMost: number }

/** Repeats `simulateLoad` until the tier changes, but at most for `atMost` milliseconds. */
function repeatInTier({ after, every, atMost }: Timing, simulateLoad: () => void): void {
  setTimeout(() => {
    const { tier } = performanceStore.getState()
    const end = awakeTimeMs() + atMost
    const timer = setInterval(() => {
      if (performanceStore.getState().tier !== tier || awakeTimeMs() > end) clearInterval(timer)
      else simulateLoad()
    }, every)
  }, after)
}
