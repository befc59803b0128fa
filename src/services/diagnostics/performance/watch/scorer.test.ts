import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DEFAULT_THRESHOLDS } from '../tierConfig'
import { createScorer } from './scorer'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function startScorer() {
  const events: string[] = []
  const scorer = createScorer(DEFAULT_THRESHOLDS, {
    onSoftSuspicion: () => events.push('soft'),
    onCritical: () => events.push('critical'),
    onCleanSettle: () => events.push('settled'),
  })
  const push = (...late: number[]) => late.forEach(scorer.pushDrift)
  /** Pushes a window of 20 beats, of which the first ones have the given delays. */
  const window = (...late: number[]) => push(...late, ...Array(20 - late.length).fill(0))
  return { events, scorer, push, window }
}

test.each([
  ['a total delay of 2001 ms', [...Array(19).fill(100), 101], true],
  ['one very late beat', [1500, ...Array(10).fill(50)], false],
  ['two late beats', [501, 501], true],
])('three windows with %s (%j) are suspicious: %s', (_, late, isBad) => {
  const { events, window } = startScorer()
  for (let count = 0; count < 3; count++) window(...late)
  expect(events).toEqual(isBad ? ['soft'] : [])
})

test('a clean window in between restarts the count', () => {
  const { events, window } = startScorer()
  for (const late of [[501, 501], [501, 501], [], [501, 501], [501, 501]]) window(...late)
  expect(events).toEqual([])
})

test('after a demotion, the next suspicion is only reported when the cooldown has ended', () => {
  const { events, scorer, window } = startScorer()
  scorer.notifyRatchet()
  for (let count = 0; count < 6; count++) window(501, 501)
  expect(events).toEqual([])
  vi.advanceTimersByTime(DEFAULT_THRESHOLDS.cooldownMs)
  window(501, 501)
  expect(events).toEqual(['soft'])
})

test('two freezes within a minute are critical, even in a busy phase', () => {
  const { events, scorer, push } = startScorer()
  scorer.suppress('playback')
  push(2000)
  vi.advanceTimersByTime(60_000)
  push(2000)
  expect(events).toEqual([])
  vi.advanceTimersByTime(59_999)
  push(2000)
  expect(events).toEqual(['critical'])
})

test('beats in a busy phase are ignored, and one call ends a phase that was started twice', () => {
  const { events, scorer, window } = startScorer()
  scorer.suppress('playback')
  scorer.suppress('playback')
  for (let count = 0; count < 3; count++) window(501, 501)
  expect(events).toEqual([])
  scorer.unsuppress('playback')
  for (let count = 0; count < 3; count++) window(501, 501)
  expect(events).toEqual(['soft'])
})

test('five clean windows are reported once, and again after a demotion', () => {
  const { events, scorer, window } = startScorer()
  for (let count = 0; count < 12; count++) window()
  expect(events).toEqual(['settled'])
  scorer.notifyRatchet()
  for (let count = 0; count < 5; count++) window()
  expect(events).toEqual(['settled', 'settled'])
})

test.each([
  ['usedPct', [60, 65, 68, 71], ['soft']],
  ['usedPct', [60, 65, 65, 71], []],
  ['usedPct', [50, 55, 60, 65], []],
  ['heapPct', [84, 86], ['critical']],
  ['heapPct', [87, 86], []],
  ['heapPct', [60, 65, 68, 71], ['soft']],
] as const)('the memory readings %s: %o', (name, readings, expected) => {
  const { events, scorer } = startScorer()
  for (const reading of readings) scorer.pushMemory({ [name]: reading })
  expect(events).toEqual(expected)
})
