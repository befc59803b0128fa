import { afterEach, expect, test, vi } from 'vitest'
import { noteServiceTime, serviceNow } from './serviceClock'

afterEach(() => void vi.useRealTimers())

const HOUR = 3600

test.each([
  ['a little', HOUR, HOUR],
  ['for days', 26 * HOUR, 0],
  ['for years', -5 * 365 * 24 * HOUR, 0],
])('a clock that is wrong %s', (_, error, taken) => {
  const right = Date.UTC(2030, 0, 10)
  vi.useFakeTimers({ now: right + error * 1000 })
  noteServiceTime(right)
  vi.advanceTimersByTime(60_000)
  expect(serviceNow() - right / 1000).toBe(60 + taken)
  // Set right meanwhile.
  vi.setSystemTime(right + 90_000)
  expect(serviceNow() - right / 1000).toBe(90)
})
