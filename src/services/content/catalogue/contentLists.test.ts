import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../adapters/registerAdapters'
import { files, requests, stubStorage } from '../storage.fixture'
import { fetchAssignedList, fetchContentList, isMixedListType, subItemListParentType } from './contentLists'
import { fetchRelatedContent } from './relatedContent'

registerAdapters()

const expired = { releaseschedules: { schedules: [{ iso3: 'NLD', start: '', end: '1' }] } }
const catalogue = (_contentType: string, items: Record<string, object>) =>
  new Map(Object.entries(items).map(([_id, more]) => [_id, { _id, _contentType, ...more } as unknown as ContentItem]))

vi.mock('../../../base/app/items/ageRating', async original => ({
  ...(await original<object>()),
  customerCountry: () => 'NLD',
}))

const list = (...items: unknown[]) => [{ items }]

/** Advances the clock far enough for the retries of a list. */
async function afterRetries<Result>(request: Promise<Result>): Promise<Result> {
  await vi.advanceTimersByTimeAsync(7000)
  return request
}

beforeEach(() => {
  vi.useFakeTimers()
  stubStorage()
  contentStore.setState({
    moviesListFlat: catalogue('Movies', { m1: { name: 'Harbour', upsell: true }, m2: {}, m4: expired }),
    seriesListFlat: catalogue('Series', { s1: {} }),
    albumsListFlat: catalogue('Albums', { al1: { images: { square: 'al1.jpg' } }, al2: expired }),
  })
})

afterEach(() => void vi.useRealTimers())

test('a list holds the items that the viewer may see, with the data of the catalogue', async () => {
  files.set(
    'movies/lists/top_list.json',
    list({ _id: 'm2' }, { _id: 'm3' }, { _id: 'm4' }, 'm1', { _id: 'm1', upsell: false, studio: 'X' }),
  )
  const items = await fetchContentList('Movies', 'top')
  expect(items).toMatchObject([{ _id: 'm2' }, { _id: 'm1', name: 'Harbour', upsell: true, studio: 'X' }])
  expect((await fetchContentList('Movies', 'top'))[0]).toBe(items[0])
})

test.each([
  ['', 'top'],
  ['Movies', ''],
  ['Nonsense', 'top'],
  ['Movies', 'missing'],
  ['Movies', 'odd'],
])('the list %s/%s is empty', async (type, id) => {
  files.set('movies/lists/odd_list.json', { items: [{ _id: 'm1' }] })
  expect(await afterRetries(fetchContentList(type, id))).toEqual([])
})

test('a list that cannot be read rejects instead of being empty', async () => {
  files.set('movies/lists/broken_list.json', '<html>')
  const isEmpty = fetchContentList('Movies', 'broken').then(
    () => true,
    () => false,
  )
  expect(await afterRetries(isEmpty)).toBe(false)
})

test('a list that cannot be loaded is retried once immediately', async () => {
  files.set('movies/lists/gap_list.json', 'no response')
  setTimeout(() => files.set('movies/lists/gap_list.json', list({ _id: 'm2' })), 100)
  expect(await afterRetries(fetchContentList('Movies', 'gap'))).toHaveLength(1)
})

test('a list is requested again after five minutes or with a new catalogue, and a missing one at each visit', async () => {
  const addresses: string[] = []
  const originalFetch = fetch
  vi.stubGlobal('fetch', (address: string) => {
    addresses.push(address.replace(/.*t=/, ''))
    return originalFetch(address)
  })
  vi.setSystemTime(1_000_000_000_000 + 123_456)
  files.set('movies/lists/kept_list.json', list({ _id: 'm2' }))
  const visit = () => fetchContentList('Movies', 'kept')
  await visit()
  vi.advanceTimersByTime(299_000)
  await visit()
  // The time in the URL is rounded, so that a CDN can cache the response.
  expect(addresses).toEqual(['999999900'])
  vi.advanceTimersByTime(1000)
  await visit()
  contentStore.setState({ dataLoadedTimestamp: 1 })
  await visit()
  expect(addresses).toEqual(['999999900', '1000000200', '1000000200'])
  for (const _ of ['once', 'again']) await fetchContentList('Movies', 'missing')
  expect(addresses).toHaveLength(5)
})

test('during an outage a list stays as it was, unless the operator has removed it', async () => {
  const file = 'movies/lists/top_list.json'
  const counts: (number | string)[] = []
  for (const response of [
    list({ _id: 'm1' }, { _id: 'm2' }),
    'no response',
    list({ _id: 'm2' }),
    503,
    404,
    'no response',
  ]) {
    files.set(file, response)
    vi.advanceTimersByTime(300_000)
    const count = fetchContentList('Movies', 'top').then(
      items => items.length,
      () => 'unknown',
    )
    counts.push(await afterRetries(count))
  }
  expect(counts).toEqual([2, 2, 1, 1, 0, 'unknown'])
})

test('a cached list does not wait for a service that does not respond', async () => {
  files.set('movies/lists/silent_list.json', list({ _id: 'm2' }))
  await fetchContentList('Movies', 'silent')
  vi.advanceTimersByTime(300_000)
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const items = fetchContentList('Movies', 'silent')
  await vi.advanceTimersByTimeAsync(5000)
  expect(await items).toMatchObject([{ _id: 'm2' }])
})

test('an id can not lead out of its folder', async () => {
  await fetchContentList('Movies', '../../products/x')
  expect(requests).toEqual(['movies/lists/..%2F..%2Fproducts%2Fx_list.json'])
})

test('simultaneous calls for the same list share one request', async () => {
  files.set('movies/lists/top_list.json', list({ _id: 'm2' }))
  const both = await Promise.all([fetchContentList('Movies', 'top'), fetchContentList('Movies', 'top')])
  expect(both.map(items => items.length)).toEqual([1, 1])
  expect(requests).toHaveLength(1)
})

test('a mixed list holds items of several types, and episodes only if they are requested', async () => {
  const episode = { _id: 'e1', contentType: 'SeriesEpisode', name: 'Pilot', grandparent_id: 's1' }
  files.set(
    'mixed/lists/mix_list.json',
    list({ _id: 'm2', contentType: 'Movies' }, episode, { _id: 's1', _contentType: 'Seasons' }, { _id: 'm1' }),
  )
  const types = async (includeSubItems: boolean) =>
    (await fetchContentList('Mixed', 'mix', { includeSubItems })).map(item => item._contentType)
  expect(await types(false)).toEqual(['Movies', 'Series'])
  expect(await types(true)).toEqual(['Movies', 'SeriesEpisode', 'Series'])
})

test('songs and episodes in a mixed list show only while their parent does', async () => {
  const child = (_id: string, parent: object) => ({ _id, name: _id, ...parent })
  files.set(
    'mixed/lists/children_list.json',
    list(
      { ...child('so1', { parent_id: 'al1' }), contentType: 'AlbumSong' },
      { ...child('so2', { parent_id: 'al2' }), contentType: 'AlbumSong' },
      { ...child('e1', { parent_id: 'season', grandparent_id: 's2' }), contentType: 'SeriesEpisode' },
      { ...child('e9', { grandparent_id: 's9' }), contentType: 'SeriesEpisode' },
    ),
  )
  contentStore.setState({ seriesListFlat: catalogue('Series', { s2: expired }) })
  const items = await fetchContentList('Mixed', 'children', { includeSubItems: true })
  expect(items.map(({ _id }) => _id)).toEqual(['so1', 'e9'])
})

test('songs show only while their album does, and use its images if they have none', async () => {
  const song = (_id: string, parent_id?: string, images: object | null = null) => ({
    _id,
    name: _id,
    parent_id,
    images,
  })
  files.set(
    'albums/songs-lists/x_list.json',
    list(
      song('so1', 'al1'),
      song('so2', 'al2'),
      song('so3', 'al9'),
      song('so4'),
      song('so5', 'al1', { square: 'so5.jpg' }),
    ),
  )
  const songs = await fetchAssignedList('Songs', 'x')
  expect(songs.map(({ _id, images }) => [_id, images?.square])).toEqual([
    ['so1', 'al1.jpg'],
    ['so4', undefined],
    ['so5', 'so5.jpg'],
  ])
  expect(subItemListParentType('Songs')).toBe('Albums')
})

test('a grid is never assigned a mixed list', async () => {
  expect(isMixedListType('MIXEDCONTENT')).toBe(true)
  expect(isMixedListType('Mixed Content')).toBe(false)
  expect(await fetchAssignedList('mixed', 'mix')).toEqual([])
  expect(requests).toEqual([])
})

test('related content is based on the title that was watched to its end', async () => {
  expect(await fetchRelatedContent('Movies')).toEqual({ items: [] })
  const watched = (_id: string, position: number) => ({
    _id,
    name: _id,
    kind: 'scalar',
    progress: { position, duration: 100 },
  })
  const watchings = { movies: [watched('m4', 50), watched('m1', 97), watched('m3', 99)] }
  profileStore.setState({ currentProfile: { id: 'a1', watchings } as never })
  const related = (type: string, _id: string) => ({ type, contentItem: { _id } })
  files.set('movies/related/m1_related.json', [
    related('series', 's1'),
    related('movies', 'm1'),
    related('movies', 'm2'),
    { type: 'movies' },
  ])
  expect(await fetchRelatedContent('Movies')).toMatchObject({ items: [{ _id: 'm2' }], seedTitle: 'm1' })
  files.delete('movies/related/m1_related.json')
  vi.advanceTimersByTime(300_000)
  expect(await fetchRelatedContent('Movies')).toEqual({ items: [], seedTitle: 'm1' })
})
