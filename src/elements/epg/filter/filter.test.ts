/*
 * Checks the pure parts of the guide filter: how an interval of hours is changed, offered and
 * displayed, and how programmes are matched and sorted. The channel map is built by the real
 * helper, so its rules are part of what the filter tests cover.
 */
import { expect, test } from 'vitest'
import { formatInterval } from '../../../base/app/texts/hourLabels'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { timeAtHour } from '../../../services/content/guide/boundsOfDay'
import { buildChannelMapFromCategories, collectUniqueGenres, filterEpgPure } from './filterEpg'
import { applyIntervalChange, intervalLength, intervalsOfLength } from './interval'

/**
 * Puts all channels into one category. The numbers are `unknown` because the tests pass numbers,
 * numeric strings and `undefined`.
 */
const lineUp = (numbers: Record<string, unknown>) =>
  buildChannelMapFromCategories([
    { items: Object.entries(numbers).map(([_id, number]) => ({ _id, number }) as ContentItem) },
  ])
const news = (s: number, e: number) => ({ s, e, ge: ['News'] })

// For [22, 23] and 3 hours, the end 25 is capped at 24 and the start moves back to 21. [-1] isn't
// a set interval and comes back as it is.
test.each([
  [[22, 23], 3, [21, 24]],
  [[10, 11], 4, [10, 14]],
  [[5, 9], 2, [5, 7]],
  [[-1], 3, [-1]],
])('the interval %o with a new length of %i hours becomes %o', (interval, length, expected) => {
  expect(applyIntervalChange(interval, length)).toEqual(expected)
})

test('the offered intervals end at midnight, and there are none for an invalid stored interval', () => {
  expect(intervalsOfLength(3).at(-1)).toEqual([21, 24])
  // [-1] has no end and counts as one hour long, which gives the 24 starts from 0 to 23.
  expect(intervalsOfLength(intervalLength([-1]))).toHaveLength(24)
  expect(intervalsOfLength(intervalLength([3, Number.NaN]))).toEqual([])
  // `timeAtHour` takes milliseconds but returns seconds. Hour 24 is the next day's midnight.
  expect(timeAtHour(new Date(2026, 2, 5, 13, 7).getTime(), 24) * 1000).toBe(new Date(2026, 2, 6).getTime())
})

test.each([
  [[0, 1], 'AM/PM', '12:00 AM - 1:00 AM'],
  [[11, 12], 'AM/PM', '11:00 AM - 12:00 PM'],
  [[23, 24], 'AM/PM', '11:00 PM - 12:00 AM'],
  [[9, 24], '24 Hour', '09:00 - 24:00'],
  [[9, 12], undefined, ''],
])('the interval %o with the clock setting %s is displayed as "%s"', (hours, clock, label) => {
  expect(formatInterval(hours, clock)).toBe(label)
})

test('the filter finds programmes that overlap the interval and have one of the genres', () => {
  // For 100 to 200, index 0 ends just as the interval starts and index 6 starts just as it ends,
  // so both are out. Index 2 has no duration but starts at 100, so it is in. Genres are
  // case-sensitive, which excludes index 3.
  const epg = [
    news(0, 100),
    news(50, 101),
    news(100, 100),
    { s: 120, e: 130, ge: ['news'] },
    { s: 130, e: 140 },
    news(199, 300),
    news(200, 300),
  ]
  const guide = [
    { i: 'a', epg },
    { i: 'not in the line-up', epg },
  ]
  const found = filterEpgPure(guide, lineUp({ a: 1 }), ['News'], 100, 200)
  expect(found.map(({ program }) => program.index)).toEqual([1, 2, 5])
  expect(collectUniqueGenres(guide)).toEqual(['News', 'news'])
})

test('results are sorted by channel number and then by start; channels without a number come last', () => {
  const starts = { none: [1], ten: [1], five: [1, 30], alsoFive: [20], two: [9] }
  const guide = Object.entries(starts).map(([i, all]) => ({ i, epg: all.map(start => news(start, 99)) }))
  // Compared as strings, '10' would come before 2. The channels `five` and `alsoFive` share a
  // number, so their programmes interleave by start: 1, 20, 30.
  const channels = lineUp({ none: undefined, ten: '10', five: 5, alsoFive: '5', two: 2 })
  const found = filterEpgPure(guide, channels, ['News'], 0, 100)
  expect(found.map(({ _id }) => _id)).toEqual(['two', 'five', 'alsoFive', 'five', 'ten', 'none'])
})
