/*
 * Feeds a scorer with late beats and memory readings and checks which of its three callbacks it
 * calls, and in what order. startScorer wires the callbacks to a list of words and returns it with
 * helpers that push single beats or whole windows of 20. Time is faked, so cooldowns and minutes
 * pass by advancing the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DEFAULT_THRESHOLDS } from '../tierConfig'
import { createScorer } from './scorer'

// Runs before a scorer is made, so its time moves only when a test advances it.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function startScorer() {
  const said: string[] = []
  const scorer = createScorer(DEFAULT_THRESHOLDS, {
    onSoftSuspicion: () => said.push('soft'),
    onCritical: () => said.push('critical'),
    onCleanSettle: () => said.push('settled'),
  })
  const push = (...late: number[]) => late.forEach(scorer.pushDrift)
  /** 20 beats, of which the first are as late as this. */
  const window = (...late: number[]) => push(...late, ...Array(20 - late.length).fill(0))
  return { said, scorer, push, window }
}

// The first row adds up to 19 × 100 + 101 = 2001 ms. The second comes to 1500 + 10 × 50 = 2000 ms
// with a single very late beat, and stays unsuspicious. The third totals just 1002 ms, but two
// beats are over 500.
test.each([
  ['late by 2001 ms in all', [...Array(19).fill(100), 101], true],
  ['one beat very late', [1500, ...Array(10).fill(50)], false],
  ['two beats late', [501, 501], true],
])('three windows with %s are suspicious: %s', (_, late, isBad) => {
  const { said, window } = startScorer()
  for (let count = 0; count < 3; count++) window(...late)
  expect(said).toEqual(isBad ? ['soft'] : [])
})

test('a clean window in between starts the count again', () => {
  const { said, window } = startScorer()
  // Four bad windows in all, but never three in a row.
  for (const late of [[501, 501], [501, 501], [], [501, 501], [501, 501]]) window(...late)
  expect(said).toEqual([])
})

test('after a demotion the next suspicion waits, and then comes at once', () => {
  const { said, scorer, window } = startScorer()
  scorer.notifyRatchet()
  // Six bad windows would be enough for a suspicion, but the cooldown holds it back. Once that has
  // passed, a single further window brings it.
  for (let count = 0; count < 6; count++) window(501, 501)
  expect(said).toEqual([])
  vi.advanceTimersByTime(DEFAULT_THRESHOLDS.cooldownMs)
  window(501, 501)
  expect(said).toEqual(['soft'])
})

test('two freezes within a minute are critical, also in a busy phase', () => {
  const { said, scorer, push } = startScorer()
  scorer.suppress('playback')
  push(2000)
  // Exactly 60,000 ms after the first freeze is too late to make a pair. The third comes 59,999 ms
  // after the second and does.
  vi.advanceTimersByTime(60_000)
  push(2000)
  expect(said).toEqual([])
  vi.advanceTimersByTime(59_999)
  push(2000)
  expect(said).toEqual(['critical'])
})

test('a busy phase is not scored, and one end ends it', () => {
  const { said, scorer, window } = startScorer()
  scorer.suppress('playback')
  // The same reason given twice counts once, so the one unsuppress below ends the phase.
  scorer.suppress('playback')
  for (let count = 0; count < 3; count++) window(501, 501)
  expect(said).toEqual([])
  scorer.unsuppress('playback')
  for (let count = 0; count < 3; count++) window(501, 501)
  expect(said).toEqual(['soft'])
})

test('five clean windows settle once, and again after a demotion', () => {
  const { said, scorer, window } = startScorer()
  // The fifth window settles, and the seven after it say nothing more. The demotion starts the
  // count anew.
  for (let count = 0; count < 12; count++) window()
  expect(said).toEqual(['settled'])
  scorer.notifyRatchet()
  for (let count = 0; count < 5; count++) window()
  expect(said).toEqual(['settled', 'settled'])
})

// A steady rise from 60 to 71 raises a suspicion, but not one that pauses at 65 or ends there. A
// heap going from 84 to 86 is critical at once, while one that falls from 87 to 86 is not.
test.each([
  ['usedPct', [60, 65, 68, 71], ['soft']],
  ['usedPct', [60, 65, 65, 71], []],
  ['usedPct', [50, 55, 60, 65], []],
  ['heapPct', [84, 86], ['critical']],
  ['heapPct', [87, 86], []],
  ['heapPct', [60, 65, 68, 71], ['soft']],
] as const)('memory (%s) in use: %o', (name, readings, expected) => {
  const { said, scorer } = startScorer()
  for (const reading of readings) scorer.pushMemory({ [name]: reading })
  expect(said).toEqual(expected)
})
