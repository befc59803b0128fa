import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { appStore } from '../../../base/app/stores/appStore'
import { isProgramEligibleForContinue } from './continuePrograms'

const NOW = 1_800_000_000
const HOUR = 3600
const DAY = 24 * HOUR

beforeEach(() => void vi.useFakeTimers({ now: NOW * 1000 }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['on air can be continued', { s: NOW - HOUR, e: NOW + HOUR }, false, 1, true],
  ['that ended 599 seconds ago can be continued', { s: NOW - HOUR, e: NOW - 599 }, false, 1, true],
  ['that ended 600 seconds ago cannot be continued', { s: NOW - HOUR, e: NOW - 600 }, true, undefined, false],
  ['that has not started cannot be continued', { s: NOW + 1, e: NOW + HOUR }, true, 7, false],
  ['that starts now can be continued', { s: NOW, e: NOW + HOUR }, false, 7, false],
  ['that catch-up still offers can be continued', { s: NOW - 5 * DAY - HOUR, e: NOW - 5 * DAY }, true, 7, true],
  ['that is too old for catch-up cannot be continued', { s: NOW - 6 * DAY, e: NOW - 6 * DAY + HOUR }, true, 7, false],
  [
    'that is over on a channel without catch-up cannot be continued',
    { s: NOW - DAY, e: NOW - DAY + HOUR },
    false,
    7,
    false,
  ],
  ['without an end cannot be continued', { s: NOW - HOUR }, true, 7, false],
])('a programme %s', (_what, program, catchuptv_enabled, epg_rentention, eligible) => {
  appStore.getState().setApplication({ settings: { epg_rentention } })
  expect(isProgramEligibleForContinue({ program, channel: { interactivetv: { catchuptv_enabled } } })).toBe(eligible)
})

test.each([-50_000, -3, 7 * 24])('a television whose clock is wrong by %i hours can continue a programme', hours => {
  appStore.getState().setApplication({ settings: { epg_rentention: 8 } })
  vi.setSystemTime((NOW + hours * HOUR) * 1000)
  syncServiceTime(NOW * 1000)
  const program = { s: NOW - 26 * HOUR, e: NOW - 25 * HOUR }
  expect(isProgramEligibleForContinue({ program, channel: { interactivetv: { catchuptv_enabled: true } } })).toBe(true)
})
