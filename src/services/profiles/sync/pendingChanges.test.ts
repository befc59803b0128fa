import { afterEach, expect, test, vi } from 'vitest'
import { syncServiceTime } from '../../../base/app/clocks/serviceClock'
import { correctTimes, pendingChanges, savePendingChange } from './pendingChanges'
import { trackWrittenChanges } from './writtenChanges'

afterEach(() => void vi.useRealTimers())

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const NOON = Date.UTC(2030, 0, 10, 12)

// The device gets the service's time at 11:00 and 12:20. The viewer searches at noon, when it is offline.
test.each([
  ['an hour slow', -HOUR, -HOUR, 0],
  ['an hour fast', HOUR, HOUR, 0],
  ['years slow until it was set right at 12:10', -50_000 * HOUR, 0, -60],
])(
  'an offline change gets the time at which it was made, as far as that can be known, if the clock was %s',
  (owner, errorMs, laterErrorMs, minutesAfterNoon) => {
    vi.useFakeTimers({ now: NOON - HOUR + errorMs })
    syncServiceTime(NOON - HOUR)
    vi.setSystemTime(NOON + errorMs)
    const ref = { owner, profileId: 'a1' }
    for (const text of ['tides', 'harbour']) savePendingChange(ref, { kind: 'search', text, desired: true })
    vi.setSystemTime(NOON + 20 * MINUTE + laterErrorMs)
    // `correctTimes` is also called before a write whose response is the first to reveal the service's time.
    correctTimes()
    syncServiceTime(NOON + 20 * MINUTE)
    correctTimes()
    const changes = pendingChanges(ref)
    expect(changes).toMatchObject([{ text: 'tides' }, { text: 'harbour' }])
    for (const { at } of changes) expect(Math.round((at - NOON) / MINUTE)).toBe(minutesAfterNoon)
  },
)

test('a corrected change stays later than the written one that it supersedes', () => {
  vi.useFakeTimers({ now: NOON })
  syncServiceTime(NOON)
  const ref = { owner: 'ann', profileId: 'a1' }
  vi.setSystemTime(NOON + MINUTE)
  const added = savePendingChange(ref, { kind: 'search', text: 'tides', desired: true })
  trackWrittenChanges([added])
  vi.setSystemTime(NOON + HOUR)
  savePendingChange(ref, { kind: 'search', text: 'tides', desired: false })
  syncServiceTime(NOON)
  correctTimes()
  const [removed] = pendingChanges(ref)
  expect(removed).toMatchObject({ desired: false })
  expect(removed!.at).toBeGreaterThan(added.at)
})
