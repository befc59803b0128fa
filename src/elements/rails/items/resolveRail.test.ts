import { beforeEach, expect, test } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { type FullProfile, profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { files, stubStorage } from '../../../services/content/storage.fixture'
import { hasRealRailContent, withRailHeadButtons, withSlides } from './entries'
import { resolveRail } from './resolveRail'

registerAdapters()

const catalogue = (_contentType: string, ...ids: string[]) =>
  new Map(ids.map(_id => [_id, { _id, _contentType, name: _id } as ContentItem]))
const watched = (_id: string, position: number) => ({ _id, kind: 'scalar', progress: { duration: 100, position } })
const entries = (...ids: string[]) => ids.map(_id => ({ _id }))

beforeEach(() => {
  stubStorage(['Movies', 'Series'])
  contentStore.setState({
    moviesListFlat: catalogue('Movies', 'm1', 'm2', 'm3'),
    seriesListFlat: catalogue('Series', 's1', 's2'),
    actors: [
      { actor: 'Mira', t: 's', _id: 's2' },
      { actor: 'Tomas', t: 'm', _id: 'gone' },
    ],
  })
  const watchings = { movies: [watched('m1', 95), watched('m2', 40), watched('m3', 0)] }
  profileStore.setState({
    currentProfile: { parental: { index: 1 }, watchings, favorites: { movies: ['m3'] } } as FullProfile,
  })
  files.set('movies/lists/top_list.json', [{ items: entries('m2', 'm1') }])
  files.set('movies/search/popular.json', { items: entries('gone', 'm3') })
})

const source = (type: string, list: object = {}) => ({
  content: { type, list: { type: 'Movies', list: 'top', ...list } },
})
const resolve = (styling: object, kind = 'Widescreen', contentId = '') =>
  resolveRail(kind, styling as RailDescriptor, { contentId, downloads: [] })
const people = [
  { _id: 'p1', name: 'Mira' },
  { _id: 'p2', name: 'Tomas' },
]

test.each<[what: string, styling: object, ids: string[] | undefined, kind?: string, contentId?: string]>([
  ['a list', source('Content List'), ['m2', 'm1']],
  ['titles that are begun and unfinished', source('Continue'), ['m2']],
  ['the watchlist on the page of a film', source('Watched'), ['m1', 'm3'], 'Widescreen', 'm2'],
  ['favourites, even in a rail of actors', source('Favorites'), ['m3'], 'Actor'],
  ['people with a title in the catalogue', { contributors: people }, ['p1'], 'Contributor'],
  ['popular searches that are in the catalogue', source('Popular Searches'), ['m3']],
  ['search results, which load later', source('Search'), undefined],
])('a rail shows the right items for %s', async (_, styling, ids, kind, contentId) => {
  const { data } = await resolve(styling, kind, contentId)
  expect(data?.map(entry => (entry as ContentItem)._id)).toEqual(ids)
})

test('a rail of latest episodes shows an episode in place of its series', async () => {
  files.set('series/lists/top_list.json', [{ items: [{ _id: 's1' }, { _id: 's2', images: { poster: 'p.jpg' } }] }])
  const latest = { _id: 'e9', name: 'Nine', translations: [{ name: 'English', description: 'The end' }] }
  files.set('series/latest/latest.json', [{ id: 's2', latest }])
  const { data } = await resolve(source('Latest Episodes', { type: 'Series' }))
  const translations = [{ l: 'English', t: 'The end' }]
  expect(data).toMatchObject([{ _id: 's2', name: 'Nine', images: { poster: 'p.jpg' }, translations, _latest: latest }])
})

test('the title of a rail names what its items are related to, and offline it has no items', async () => {
  files.set('movies/related/m1_related.json', [{ type: 'movies', contentItem: { _id: 'm3' } }])
  profileStore.setState({
    currentProfile: { watchings: { movies: [{ ...watched('m1', 100), name: 'Harbour' }] } } as FullProfile,
  })
  const styling = source('Related Content', { title: [{ language: 'English', title: 'After {title}' }] })
  expect(await resolve(styling)).toMatchObject({
    data: [{ _id: 'm3' }],
    dynamicTitle: expect.stringMatching(/^After (Harbour|m1)$/),
  })
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await resolve(styling)).toEqual({})
})

test.each([
  [0, []],
  [25, ['EPG']],
  [26, ['EPG', 'More']],
])('a rail with %i items begins with the buttons %j', (length, types) => {
  const items = Array.from({ length }, () => ({}))
  const all = withRailHeadButtons(items, { hasMoreButton: true, showEpgBlock: true, contentType: 'Content List' })
  expect(all).toEqual([...types.map(type => ({ type })), ...items])
})

test("slides are inserted among the items, after the buttons, and don't count as content", () => {
  const slides = [0, 5].map(position => ({ url: 'a.jpg', position }))
  const rail = [{ type: 'More' }, { _id: 'a', type: 'Show' }, { _id: 'b' }]
  const merged = withSlides(rail, 'Widescreen', slides)
  expect(merged).toMatchObject([rail[0], { _contentType: 'Slide' }, rail[1], rail[2], { _contentType: 'Slide' }])
  expect(withSlides(rail, 'Morphing', slides)).toBe(rail)
  expect([hasRealRailContent(merged.slice(0, 2)), hasRealRailContent(merged.slice(0, 3))]).toEqual([false, true])
})
