import { expect, test } from 'vitest'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { latestProgress, resolveWatchedSeasonIndex, withPlayedChild } from './watchingEntries'

const child = (_id: string, position: number, subChildIndex?: number) => ({
  _id,
  childIndex: 0,
  subChildIndex,
  duration: 100,
  position,
})
const children = (...list: ReturnType<typeof child>[]) =>
  ({ _id: 's', kind: 'children', children: list }) as WatchingEntry

test.each([
  ['a film', { _id: 'm', kind: 'scalar', progress: { duration: 90, position: 5 } }, { duration: 90, position: 5 }],
  ['a series', children(child('e1', 10), child('e2', 20)), { duration: 100, position: 20 }],
  [
    'a channel',
    { _id: 'c', kind: 'programs', programs: [{ duration: 60, position: 7 }] },
    { duration: 60, position: 7 },
  ],
  ['a series of which nothing was played', children(), undefined],
  ['an item without progress', { _id: 'g', kind: 'none' }, undefined],
  ['no entry', undefined, undefined],
])('the latest progress of %s', (_what, entry, progress) => {
  expect(latestProgress(entry as WatchingEntry | undefined)).toEqual(progress)
})

const seasons = [{ episodes: [{ _id: 'e1' }] }, {}, { episodes: [{ _id: 'e2' }] }]

test.each([
  ['the one that has the episode now', children(child('e1', 1, 0), child('e2', 1, 0)), 2],
  ['the stored one if the episode is gone', children(child('gone', 1, 1)), 1],
  ['the first if nothing was watched', undefined, 0],
])('the watched season is %s', (_what, entry, index) => {
  expect(resolveWatchedSeasonIndex(entry, seasons)).toBe(index)
})

test('the last played child is moved to the end of the list', () => {
  const list = withPlayedChild(
    [child('a', 1), child('b', 1)],
    { _id: 'a', childIndex: 3 },
    { duration: 50, position: 9 },
  )
  expect(list).toEqual([child('b', 1), { _id: 'a', childIndex: 3, duration: 50, position: 9 }])
})

test('a time that the player does not know is stored as 0', () => {
  const played = withPlayedChild([], { _id: 'e1', childIndex: 0 }, { duration: Number.NaN, position: null })
  expect(played).toEqual([{ _id: 'e1', childIndex: 0, duration: 0, position: 0 }])
})
