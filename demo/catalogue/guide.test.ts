/*
 * Checks the programme guide over all days it covers, built once for the three channel bundles and
 * shared by most tests. The days are relative to today's local noon, so the tests follow the
 * calendar. They check range, schema, continuity across midnight and clock changes, and that
 * details agree with the guide.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { EpgDataSchema } from '../../src/base/schemas/epg'
import { describeFaults } from '../../src/base/schemas/parse'
import { guideFile, parseGuideDay, programDetails } from './guide'

/**
 * Noon is far from midnight, so a clock change of an hour can't move a date computed from it to
 * another day. setHours returns milliseconds.
 */
const noon = new Date().setHours(12, 0, 0, 0)
const context = { origin: 'http://localhost:4000', now: noon / 1000 }
/**
 * setDate carries over into the next or previous month by itself.
 */
const dayAt = (distance: number) => {
  const date = new Date(noon)
  date.setDate(date.getDate() + distance)
  return date
}
/**
 * The day has two digits but the month isn't padded, as in "05-3-2026".
 */
const formatDay = (date: Date) =>
  `${String(date.getDate()).padStart(2, '0')}-${date.getMonth() + 1}-${date.getFullYear()}`
const guideOf = (distance: number) => {
  const date = parseGuideDay(formatDay(dayAt(distance)), context.now)
  return date ? ['li1', 'li2', 'li9'].flatMap(bundle => guideFile(bundle, date, context)) : []
}

/**
 * Runs from -7 to 3, so index 7 of `guide` is today.
 */
const DAYS = Array.from({ length: 11 }, (_, index) => index - 7)
const guide = DAYS.map(guideOf)

test('the guide covers a week back and three days ahead', () => {
  expect(guide.map(({ length }) => length)).toEqual(DAYS.map(() => 19))
  // One day beyond either end must give nothing.
  expect([guideOf(-8), guideOf(4)]).toEqual([[], []])
  // Date turns 31 February 2026 into 3 March, which is only two days after the given 1 March. The
  // range alone would accept it, so this tests the check of the day itself.
  expect(parseGuideDay('31-2-2026', new Date(2026, 2, 1).getTime() / 1000)).toBeUndefined()
})

test('every channel of the guide matches its schema', () => {
  const wrong = guide.flat().flatMap(row => {
    const result = EpgDataSchema.safeParse(row)
    return result.success ? [] : describeFaults(result.error)
  })
  expect(wrong).toEqual([])
})

test('programmes follow each other without gaps, except for the breaks of one channel', () => {
  for (const { i: channel } of guide[0]!) {
    const programs = guide.flatMap(day => day.find(({ i }) => i === channel)!.epg)
    // A programme that runs over midnight is in the files of both days.
    const broadcasts = programs.filter(({ i }, index) => i !== programs[index - 1]?.i)
    // After repeats from neighbouring files are dropped, an id that still occurs twice would
    // belong to two different broadcasts.
    expect(new Set(broadcasts.map(({ i }) => i)).size).toBe(broadcasts.length)
    expect(broadcasts[0]!.s * 1000).toBeLessThanOrEqual(dayAt(-7).setHours(0, 0, 0, 0))
    // The last covered day is 3 days ahead, so the programmes must reach the midnight that begins
    // day 4.
    expect(broadcasts.at(-1)!.e * 1000).toBeGreaterThanOrEqual(dayAt(4).setHours(0, 0, 0, 0))
    expect(broadcasts.every(({ s, e }) => s < e)).toBe(true)
    // The first broadcast has none before it and is compared with its own start, which gives no
    // gap.
    const gaps = broadcasts.flatMap(({ s }, index) => {
      const before = broadcasts[index - 1]?.e ?? s
      return before === s ? [] : [(s - before) / 60]
    })
    // The breaks of ch4 last 25 or 40 minutes, and both lengths must occur. The second argument of
    // expect names the channel in a failure.
    expect(new Set(gaps), channel).toEqual(new Set(channel === 'ch4' ? [25, 40] : []))
  }
})

test('the guide has no gaps in the night that is an hour shorter', () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  onTestFinished(() => void vi.unstubAllEnvs())
  // In Berlin the clocks go forward on 28 March 2027. The day before is included because its
  // programmes run into that night. guideFile takes the date directly, so the range of
  // parseGuideDay doesn't apply.
  for (const day of [27, 28]) {
    const rows = ['li1', 'li2', 'li9'].flatMap(bundle => guideFile(bundle, new Date(2027, 2, day), context))
    for (const { i, epg } of rows.filter(({ i }) => i !== 'ch4'))
      expect(
        epg.every(({ s, e }, index) => s < e && s === (epg[index - 1]?.e ?? s)),
        i,
      ).toBe(true)
  }
})

test('a film runs over midnight every night', () => {
  guide.forEach((day, index) => {
    // The midnight at the end of the day in question, which the last programme has to span.
    const midnight = dayAt(DAYS[index]! + 1).setHours(0, 0, 0, 0) / 1000
    const last = day.find(({ i }) => i === 'ch10')!.epg.at(-1)!
    expect(last.s).toBeLessThan(midnight)
    expect(last.e).toBeGreaterThan(midnight)
  })
})

test('the details contain the same programmes as the guide, with cast and director', () => {
  const date = parseGuideDay(formatDay(dayAt(0)), context.now)!
  const details = programDetails('ch10', date, context)!
  // Compares ids only, which contain the channel and the start time.
  expect(details.map(({ i }) => i)).toEqual(guide[7]!.find(({ i }) => i === 'ch10')!.epg.map(({ i }) => i))
  expect(details.some(({ mt }) => mt.cr.ac.length > 1 && mt.cr.di.length === 1)).toBe(true)
  expect(programDetails('ch99', date, context)).toBeUndefined()
})
