import { beforeEach, expect, test, vi } from 'vitest'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { PlaybackQueue } from './PlaybackQueue'
import { filterPlayableSeasons, identitySeasonFilter } from './playableNow'
import {
  buildAlbumQueue,
  buildFeedQueue,
  buildPlaylistQueue,
  buildPodcastQueue,
  buildSeriesQueue,
} from './queueBuilders'

const downloads = vi.hoisted(() => new Set<string>())
vi.mock('../../downloads/cachedItems', async original => ({
  ...(await original<object>()),
  isCached: (id: string) => downloads.has(id),
}))

const online = (isConnectedToNetwork: boolean) => deviceStore.setState({ isConnectedToNetwork })
const items = (...ids: string[]) => ids.map(_id => ({ _id }))
const order = (queue: PlaybackQueue) => queue.entries().map(({ id }) => id)

beforeEach(() => {
  downloads.clear()
  online(true)
})

test.each([
  // downloaded, wraps, current, next, previous
  ['', false, 'b', 'c', 'a'],
  ['', false, 'c', undefined, 'b'],
  ['', true, 'c', 'a', 'b'],
  ['a', false, 'b', undefined, 'a'],
  ['a', true, 'c', 'a', 'a'],
  ['a', true, 'a', undefined, undefined],
])('with downloads "%s" (wrap %s), next and previous of %s are %s and %s', (downloaded, wrap, id, next, previous) => {
  const queue = buildAlbumQueue('album', items('a', 'b', 'c'), id)
  queue.setWrap(wrap)
  if (downloaded) {
    online(false)
    downloads.add(downloaded)
  }
  expect([queue.peekNextPlayable()?.id, queue.peekPreviousPlayable()?.id]).toEqual([next, previous])
})

test('a queue of one entry has no neighbours, and an empty queue has no current entry', () => {
  const one = buildAlbumQueue('album', items('a'), 'a')
  one.setWrap(true)
  expect([one.peekNextPlayable(), one.peekPreviousPlayable(), one.lastPlayable()?.id]).toEqual([
    undefined,
    undefined,
    'a',
  ])
  const empty = buildAlbumQueue('album', [], 'a')
  expect([empty.current(), empty.peekNextPlayable(), empty.firstPlayable()]).toEqual([undefined, undefined, undefined])
})

test('a jump to an entry that cannot play now changes nothing', () => {
  const queue = buildAlbumQueue('album', items('a', 'b'), 'unknown')
  expect(queue.current()?.id).toBe('a')
  expect(queue.jumpTo('b')?.id).toBe('b')
  online(false)
  expect([queue.jumpTo('a'), queue.current()?.id]).toEqual([undefined, 'b'])
})

test.each([
  [
    ['c', 'a', 'b'],
    ['c', 'a', 'b'],
  ],
  [
    ['c', 'x', 'a', 'b'],
    ['c', 'a', 'b'],
  ],
  [
    ['c', 'a'],
    ['a', 'b', 'c'],
  ],
])('setOrder(%j) results in %j, and b stays current', (ids, expected) => {
  const queue = buildAlbumQueue('album', items('a', 'b', 'c'), 'b')
  queue.setOrder(ids)
  expect([order(queue), queue.current()?.id]).toEqual([expected, 'b'])
})

test('each type of collection has its own play order and ids', () => {
  const series = { _id: 's', seasons: [{ episodes: items('e1', 'e2') }, {}, { episodes: items('e3') }] }
  expect(buildSeriesQueue(series, 'e2').peekNextPlayable()).toEqual({
    id: 'e3',
    item: { _id: 'e3' },
    parentId: 's',
    seasonIndex: 2,
    originalIndex: 0,
  })
  const podcast = buildPodcastQueue('p', items('e0', 'e1', 'e2'), 'e1')
  expect([order(podcast), podcast.peekNextPlayable()?.originalIndex]).toEqual([['e2', 'e1', 'e0'], 0])
  expect(order(buildFeedQueue('f', [{ uid: 'u', _id: 'i' }, { _id: 'i' }, {}], 'u'))).toEqual(['2', 'i', 'u'])
  expect(buildPlaylistQueue([{ id: 'unit', parentId: 'p' }]).current()).toMatchObject({ id: 'unit', parentId: 'p' })
})

test('a download is found by the id under which it was stored', () => {
  online(false)
  downloads.add('file').add('unit')
  expect(buildAlbumQueue('a', [{ _id: 'x', item_id: 'file' }], 'x').firstPlayable()?.id).toBe('x')
  expect(buildPlaylistQueue([{ id: 'unit' }]).firstPlayable()?.id).toBe('unit')
})

test('without a connection, seasons without a downloaded episode are hidden', () => {
  const seasons = [{ episodes: items('e1') }, { episodes: items('e2') }]
  expect(filterPlayableSeasons(seasons).seasons).toBe(seasons)
  online(false)
  downloads.add('e2')
  const { seasons: shown, originalIndexOf, filteredIndexOf } = filterPlayableSeasons(seasons)
  expect(shown).toEqual([seasons[1]])
  expect([originalIndexOf(0), originalIndexOf(1), filteredIndexOf(1), filteredIndexOf(0)]).toEqual([1, -1, 0, -1])
  expect([-1, 0, 2].map(identitySeasonFilter(seasons).filteredIndexOf)).toEqual([-1, 0, -1])
})
