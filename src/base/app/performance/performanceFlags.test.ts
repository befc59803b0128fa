import { afterEach, expect, test } from 'vitest'
import { PERFORMANCE_STORE_DEFAULTS, performanceStore } from '../stores/performanceStore'
import { heroCollapseDuration, perfDuration, scrollMotionDuration } from './performanceFlags'
import { TIER_FLAGS } from './performanceTiers'

afterEach(() => performanceStore.setState(PERFORMANCE_STORE_DEFAULTS))

test.each([
  ['high', [400, 400, 400]],
  ['balanced', [400, 200, 200]],
  ['lite', [0, 0, 150]],
] as const)('a duration of 400 ms in the tier "%s"', (tier, durations) => {
  performanceStore.setState({ tier, flags: TIER_FLAGS[tier] })
  expect([perfDuration(400), scrollMotionDuration(400), heroCollapseDuration(400)]).toEqual(durations)
})
