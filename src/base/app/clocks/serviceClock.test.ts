import { afterEach, expect, test, vi } from 'vitest'
import { serviceTimeSeconds, syncServiceTime } from './serviceClock'

afterEach(() => void vi.useRealTimers())

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const CORRECT_TIME = Date.UTC(2030, 0, 10, 19)

test.each([
  ['a few seconds fast, within the latency of a response, stays as it is', 5000, 5000],
  ['minutes fast is corrected', 25 * MINUTE, 0],
  ['days fast is corrected', 26 * HOUR, 0],
  ['years slow is corrected', -5 * 365 * 24 * HOUR, 0],
])('a device clock that is %s', (_, errorMs, remainingMs) => {
  vi.useFakeTimers({ now: CORRECT_TIME + errorMs })
  syncServiceTime(CORRECT_TIME)
  vi.advanceTimersByTime(MINUTE)
  expect(serviceTimeSeconds()).toBe((CORRECT_TIME + MINUTE + remainingMs) / 1000)
})

// A sleeping television is simulated by a change of `Date.now()` alone.
test.each([
  ['has slept for three hours', 0, 3],
  ['has slept for two days', 0, 48],
  ['received the time only after years on a wrong clock', -50_000, 0],
])('a television that %s knows the correct time', (_, errorHours, sleptHours) => {
  vi.useFakeTimers({ now: CORRECT_TIME + errorHours * HOUR })
  syncServiceTime(CORRECT_TIME)
  vi.setSystemTime(CORRECT_TIME + sleptHours * HOUR)
  expect(serviceTimeSeconds()).toBe((CORRECT_TIME + sleptHours * HOUR) / 1000)
})

test.each([40_000, 50_000 * HOUR])('the service time stays correct when the device clock is set back by %i ms', ms => {
  vi.useFakeTimers({ now: CORRECT_TIME })
  syncServiceTime(CORRECT_TIME)
  vi.advanceTimersByTime(MINUTE)
  vi.setSystemTime(Date.now() - ms)
  expect(serviceTimeSeconds()).toBe((CORRECT_TIME + MINUTE) / 1000)
})
