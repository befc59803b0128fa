import { beforeAll, expect, test, vi } from 'vitest'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { buildPlaylistQueue } from '../../../services/content/playback/queueBuilders'
import { getDuration, watchedPercent } from './episodeFacts'
import { podcastPanel } from './episodePanel'
import { songRows } from './songRows'

vi.mock('../../../base/app/texts/texts', () => ({ getTranslation: (key: string) => key }))
beforeAll(() => registerAdapters())

test.each<[number | null, number | string, string]>([
  [null, 930, '15m 30s'],
  [null, '15:30', '15m 30s'],
  [50, '1:00', '30s left'],
  [-20, 600, '10m left'],
  [99, 600, ''],
  [98.5, 0, ''],
  [Number.NaN, 600, ''],
  [null, 'soon', ''],
])('with a progress of %s percent, a duration of %s is shown as "%s"', (progress, duration, label) => {
  expect(getDuration(progress, duration)).toBe(label)
})

test('a nearly finished unit counts as finished, and a unit without a duration has no progress', () => {
  expect([watchedPercent(570, 600), watchedPercent(30, 600), watchedPercent(5, 0)]).toEqual([100, 5, null])
})

test('the newest episode is marked as the latest wherever it is in the list, and an episode without a name is titled by its number', () => {
  const episodes = [{ _id: 'a', number: 1, name: 'First' }, { _id: 'b', number: 7 }, { _id: 'c' }]
  const { items } = podcastPanel({ item: { _id: 'p', episodes } as ContentItem, subItems: episodes }, 100)
  expect(items.map(({ title, isLatest }) => [title, isLatest])).toEqual([
    ['1. First', false],
    ['episode 7', true],
    ['', false],
  ])
})

test('an album lists its songs in its own order, with the keys of their downloads', () => {
  const songs = [
    { _id: 'a', item_id: 'kept', name: 'One', number: 9, duration: '185' },
    { _id: 'b', name: 'Two' },
  ]
  const item = { _id: 'al', name: 'Harbour', songs } as ContentItem
  expect(songRows('Albums', { item, subItems: [...songs].reverse(), subItem: songs[1] })).toMatchObject([
    { title: '9. One', time: '3:05', itemId: 'kept', isSelected: false, meta: ['albums', 'Harbour'] },
    { title: '2. Two', time: '', itemId: 'b', isSelected: true },
  ])
})

test('a viewer’s playlist lists its songs in playback order', () => {
  const parent = { _id: 'al', name: 'Harbour' }
  const flat = ['a', 'b'].map(id => ({ id, parentId: 'al', type: 'Albums', parent, item: { _id: id, name: id } }))
  const queue = buildPlaylistQueue(flat)
  queue.setOrder(
    queue
      .entries()
      .map(({ id }) => id)
      .reverse(),
  )
  expect(songRows('Playlist', { queue }).map(({ title, isSelected }) => [title, isSelected])).toEqual([
    ['b', false],
    ['a', true],
  ])
})
