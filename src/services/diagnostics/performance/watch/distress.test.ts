import { beforeEach, expect, test, vi } from 'vitest'
import type { PerfTier } from '../../../../base/app/performance/performanceTiers'
import { performanceStore } from '../../../../base/app/stores/performanceStore'
import { applyTier, performanceSession } from '../currentTier'
import { beginSession, DEFAULT_PERF_RECORD } from '../record'
import { readPerformanceConfig } from '../tierConfig'
import { watchForDistress } from './distress'
import type { ScorerCallbacks } from './scorer'

const watchdog = vi.hoisted(() => ({ verdicts: {} as ScorerCallbacks, longFrames: Promise.resolve(1) }))
vi.mock('./watchdog', () => ({
  startWatchdog(_: unknown, verdicts: ScorerCallbacks) {
    watchdog.verdicts = verdicts
    return { notifyRatchet() {} }
  },
  sampleFrameBurst: () => watchdog.longFrames,
}))

const nextTask = () => new Promise(resolve => setTimeout(resolve))
const currentTier = () => {
  const { tier, source, pinned, probation, distressCount } = performanceStore.getState()
  return [tier, source, `d${distressCount}`, pinned && 'pinned', probation && 'P'].filter(Boolean).join(' ')
}

function start(tier: PerfTier, source = 'classifier', options = {}): void {
  performanceStore.setState({ enabled: true, distressCount: 0, emergencyEpoch: 0 })
  performanceSession.config = readPerformanceConfig(undefined)
  performanceSession.record = beginSession(DEFAULT_PERF_RECORD, tier)
  applyTier(tier, source, options)
  watchForDistress()
}

beforeEach(() => {
  watchdog.longFrames = Promise.resolve(0.4)
})

test.each([
  ['a normal tier', 'high', {}, 'balanced ratchet d1'],
  ['the lightest tier', 'lite', {}, 'lite classifier d0'],
  ['a pinned tier', 'high', { pinned: true }, 'high classifier d0 pinned'],
  ['a tier on probation', 'high', { probation: true }, 'lite ratchet d1'],
] as const)('the tier after sustained slowness in %s', async (_, tier, options, expected) => {
  start(tier, 'classifier', options)
  watchdog.verdicts.onSoftSuspicion()
  await nextTask()
  expect(currentTier()).toBe(expected)
})

test('a device that still renders smoothly keeps its tier', async () => {
  watchdog.longFrames = Promise.resolve(0.39)
  start('high')
  watchdog.verdicts.onSoftSuspicion()
  await nextTask()
  expect(currentTier()).toBe('high classifier d0')
})

test('an emergency also lowers a pinned tier, and cancels a demotion that has begun', async () => {
  start('high')
  watchdog.verdicts.onSoftSuspicion()
  watchdog.verdicts.onCritical()
  await nextTask()
  expect(currentTier()).toBe('lite ratchet d1')
  expect(performanceStore.getState().emergencyEpoch).toBe(1)
  expect(performanceSession.record).toMatchObject({
    lastTier: 'lite',
    currentSession: { tier: 'lite', distressCount: 1 },
  })

  start('high', 'backend-pin', { pinned: true })
  watchdog.verdicts.onCritical()
  expect(currentTier()).toBe('lite ratchet d1 pinned')
})

test('an attempt to return to a better tier either succeeds or counts as failed', async () => {
  start('high', 'recovery-attempt', { probation: true })
  watchdog.verdicts.onCleanSettle()
  expect(currentTier()).toBe('high persisted d0')
  expect(performanceStore.getState().flags.railVideoPreviews).toBe(true)
  expect(performanceSession.record).toMatchObject({ probationPassed: true, highConfirmedByRecovery: true })

  start('high', 'recovery-attempt', { probation: true })
  watchdog.verdicts.onSoftSuspicion()
  await nextTask()
  expect(performanceSession.record).toMatchObject({ lastTier: 'lite', recoveryFailures: 1 })
})
