import { afterEach, expect, test, vi } from 'vitest'
import { serviceTimeSeconds, syncServiceTime } from './serviceClock'

afterEach(() => void vi.useRealTimers())

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const RIGHT = Date.UTC(2030, 0, 10, 19)

test.each([
  ['by nothing, when the answer took its time', 5000, 5000],
  ['by minutes', 25 * MINUTE, 0],
  ['by days', 26 * HOUR, 0],
  ['by years', -5 * 365 * 24 * HOUR, 0],
])('a clock that is wrong %s is put right by what the service says', (_, error, taken) => {
  vi.useFakeTimers({ now: RIGHT + error })
  syncServiceTime(RIGHT)
  vi.advanceTimersByTime(MINUTE)
  expect(serviceTimeSeconds()).toBe((RIGHT + MINUTE + taken) / 1000)
})

// While a television sleeps, `Date.now()` goes on and `performance.now()` pauses.
test.each([
  ['has slept for three hours', 0, 3],
  ['has slept for two days', 0, 48],
  ['gets the time late', -50_000, 0],
])('a television that %s knows the time, so a rental begins when it is paid', (_, errorHours, sleptHours) => {
  vi.useFakeTimers({ now: RIGHT + errorHours * HOUR })
  syncServiceTime(RIGHT)
  vi.setSystemTime(RIGHT + sleptHours * HOUR)
  expect(serviceTimeSeconds()).toBe((RIGHT + sleptHours * HOUR) / 1000)
})

test('time never goes back, whatever happens to the clock on the wall', () => {
  vi.useFakeTimers({ now: RIGHT })
  syncServiceTime(RIGHT)
  vi.advanceTimersByTime(MINUTE)
  vi.setSystemTime(RIGHT - 50_000 * HOUR)
  expect(serviceTimeSeconds()).toBe((RIGHT + MINUTE) / 1000)
})
