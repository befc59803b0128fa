import { expect, onTestFinished, test, vi } from 'vitest'

const HOUR = 3_600_000

test.each([
  ['nothing happens', 0, 0],
  ['the device sleeps for three hours', 3 * HOUR, 3 * HOUR],
  ['the clock is set ahead by a year', 8760 * HOUR, 8760 * HOUR],
  ['the clock is set back by a year', -8760 * HOUR, 8760 * HOUR],
])('if %s, only the elapsed time counts it, and never runs backwards', async (_, jumpMs, countedMs) => {
  vi.useFakeTimers({ now: Date.UTC(2030, 0, 10) })
  onTestFinished(() => void vi.useRealTimers())
  vi.resetModules()
  const { awakeTimeMs, elapsedTimeMs } = await import('./deviceClock')
  const [awake, elapsed] = [awakeTimeMs(), elapsedTimeMs()]
  vi.advanceTimersByTime(5000)
  vi.setSystemTime(Date.now() + jumpMs)
  vi.advanceTimersByTime(5000)
  expect([awakeTimeMs() - awake, elapsedTimeMs() - elapsed]).toEqual([10_000, 10_000 + countedMs])
})
