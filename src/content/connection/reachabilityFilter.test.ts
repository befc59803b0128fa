import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createReachabilityFilter } from './reachabilityFilter'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function filterWith(probe: () => Promise<boolean>) {
  const answers: boolean[] = []
  const filter = createReachabilityFilter({ set: reachable => answers.push(reachable), probe: vi.fn(probe) })
  return { ...filter, answers }
}

test('a connection counts at once, a drop shorter than the grace period not at all', async () => {
  const { report, answers } = filterWith(async () => false)
  report(undefined)
  expect(answers).toEqual([])
  report(true)
  expect(answers).toEqual([true])
  report(false)
  await vi.advanceTimersByTimeAsync(3999)
  report(true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(answers).toEqual([true, true])
})

test('while a loss is reported, the first probe that fails ends the connection, and one that is answered brings it back', async () => {
  const probes = [true, true, false, false, true]
  const { report, answers } = filterWith(async () => probes.shift()!)
  report(false)
  await vi.advanceTimersByTimeAsync(4000)
  expect(answers).toEqual([true])
  await vi.advanceTimersByTimeAsync(4000)
  expect(answers).toEqual([true, true])
  await vi.advanceTimersByTimeAsync(8000)
  expect(answers).toEqual([true, true, false])
  await vi.advanceTimersByTimeAsync(4000)
  expect(answers).toEqual([true, true, false, true])
})

test.each([true, undefined])('a probe that ends after a report of %s changes nothing', async report => {
  const filter = filterWith(() => new Promise(resolve => setTimeout(() => resolve(false), 2000)))
  filter.report(false)
  await vi.advanceTimersByTimeAsync(5000)
  filter.report(report)
  const before = [...filter.answers]
  await vi.advanceTimersByTimeAsync(60_000)
  expect(filter.answers).toEqual(before)
})
