import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createReachabilityFilter } from './reachabilityFilter'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function filterWith(probe: () => Promise<boolean>) {
  const changes: boolean[] = []
  const filter = createReachabilityFilter({ set: reachable => changes.push(reachable), probe: vi.fn(probe) })
  return { ...filter, changes }
}

test('a connection counts at once, and a loss that is shorter than the grace period is ignored', async () => {
  const { report, changes } = filterWith(async () => false)
  report(undefined)
  expect(changes).toEqual([])
  report(true)
  expect(changes).toEqual([true])
  report(false)
  await vi.advanceTimersByTimeAsync(3999)
  report(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(changes).toEqual([true, true])
})

test('while a loss is reported, the first failed probe ends the connection, and a successful one restores it', async () => {
  const probes = [true, true, false, false, true]
  const { report, changes } = filterWith(async () => probes.shift()!)
  report(false)
  await vi.advanceTimersByTimeAsync(4000)
  expect(changes).toEqual([true])
  await vi.advanceTimersByTimeAsync(4000)
  expect(changes).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(8000)
  expect(changes).toEqual([true, true, false])
  await vi.advanceTimersByTimeAsync(4000)
  expect(changes).toEqual([true, true, false, true])
})

test.each([true, undefined])('a probe that ends after a report of %s changes nothing', async report => {
  const filter = filterWith(() => new Promise(resolve => setTimeout(() => resolve(false), 2000)))
  filter.report(false)
  await vi.advanceTimersByTimeAsync(5000)
  filter.report(report)
  const before = [...filter.changes]
  await vi.advanceTimersByTimeAsync(60_000)
  expect(filter.changes).toEqual(before)
})
