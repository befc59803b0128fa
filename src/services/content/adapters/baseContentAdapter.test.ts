// Tests what the adapters have in common, mostly with that of films.
import { beforeEach, expect, test, vi } from 'vitest'
import type { CatalogItemRef } from '../../../base/app/items/adapterTypes'
import { appStore } from '../../../base/app/stores/appStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import { type FullProfile, profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { files, requests, stubStorage } from '../storage.fixture'
import { ChannelAdapter } from './channelAdapter'
import { MovieAdapter } from './movieAdapter'
import { SeriesAdapter } from './seriesAdapter'

vi.mock('../../downloads/storedItems', () => ({
  loadStoredItem: async (_id: string) => (_id === 'kept' ? { _id, name: 'On the device' } : undefined),
}))

const movies = new MovieAdapter()
const images = { poster: 'm1.jpg', square: 'old.jpg' }
const price = { enable: true }
const locked = { enabled: true, ratings: [] }

beforeEach(() => {
  stubStorage(['Home', 'Movies'])
  contentStore.getState().reset()
  setCategories(movies.type, [
    { items: [], categoryType: 'watchlist' },
    {
      items: [
        { _id: 'm1', name: 'First', images, parental: locked, payperview: price },
        { _id: 'm2', name: 'Second' },
        { _id: '7', name: 'Third', upsell: true },
      ],
      translations: [{ l: 'English', t: 'Action' }],
    },
  ])
})

test('a file can add fields to an item, but whether the item is locked or for sale comes from the catalogue', () => {
  const raw = {
    _id: 'm1',
    studio: 'Harbour',
    images: { square: 'new.jpg' },
    upsell: true,
    parental: {},
    payperview: { enable: false },
  }
  expect(movies.prepareItem(raw)).toMatchObject({
    _contentType: 'Movies',
    name: 'First',
    studio: 'Harbour',
    images: { poster: 'm1.jpg', square: 'new.jpg' },
    parental: locked,
    payperview: price,
  })
  expect(movies.prepareItem(raw).upsell).toBeUndefined()
  expect(movies.prepareItem({ _id: 7, upsell: false })).toMatchObject({ _id: '7', name: 'Third', upsell: true })
  expect(movies.prepareItem({ ...raw, _id: 'unknown' })).toMatchObject({ upsell: true, payperview: { enable: false } })
  expect(movies.prepareItem('no record')._contentType).toBe('Movies')
})

test('details of a title are found, missing or fail to load', async () => {
  vi.useFakeTimers()
  files.set('movies/details/m1_details.json', { _id: 'm1', runtime: '90' })
  files.set('movies/details/m2_details.json', 500)
  const results = ['m1', 'm2', 'm3', '../m4'].map(id => movies.fetchDetailsClassified(id))
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect((await Promise.all(results)).map(({ kind }) => kind)).toEqual(['ok', 'error', 'miss', 'miss'])
  expect(requests).toContain('movies/details/..%2Fm4_details.json')
})

test('the details of a downloaded title open when the service does not respond, even if the device reports a network', async () => {
  files.set('movies/details/kept_details.json', { _id: 'kept', name: 'Of today' })
  expect(await movies.fetchDetails('kept')).toMatchObject({ name: 'Of today' })
  files.delete('movies/details/kept_details.json')
  expect(await movies.fetchDetails('kept')).toMatchObject({ name: 'On the device' })
  vi.useFakeTimers()
  const names = []
  for (const fetch of [async () => new Response('', { status: 502 }), () => new Promise(() => {})]) {
    vi.stubGlobal('fetch', fetch)
    const details = movies.fetchDetails('kept')
    await vi.advanceTimersByTimeAsync(6000)
    names.push((await details)?.name)
  }
  vi.useRealTimers()
  expect(names).toEqual(['On the device', 'On the device'])
})

const watch = (profile: FullProfile, data: CatalogItemRef & { _id: string }, isWatching = false, position = 0) =>
  movies.handleWatching({ newProfile: profile, data, isWatching, duration: 100, position })
const watched = (profile: FullProfile) => profile.watchings?.movies?.map(({ _id }) => _id)

test('the watching list is sorted newest first, and holds each item once and at most twenty', () => {
  const older = Array.from({ length: 25 }, (_, i) => ({ _id: `old${i}`, kind: 'none' }))
  const profile: FullProfile = { watchings: { movies: older } }
  watch(profile, { _id: 'm1' })
  expect(watched(profile)).toHaveLength(20)
  watch(profile, { _id: 'm2' })
  watch(profile, { _id: 'm1' }, false, 40)
  expect(watched(profile)?.slice(0, 3)).toEqual(['m1', 'm2', 'old0'])
  expect(profile.watchings?.movies?.[0]).toMatchObject({
    name: 'First',
    images,
    kind: 'scalar',
    progress: { duration: 100, position: 40 },
  })
  watch(profile, { _id: 'm1' }, true)
  expect(watched(profile)).not.toContain('m1')
})

test('fields that a later version has added to a watching entry stay when its title is played again', () => {
  const later = { added: [1] }
  const child = { _id: 'p', position: 10, later }
  const watchings = {
    movies: [{ _id: 'x', kind: 'scalar', progress: { position: 10, later }, later }],
    series: [{ _id: 'x', kind: 'children', children: [child], later }],
    channels: [{ _id: 'x', kind: 'programs', programs: [child], later }],
  }
  const newProfile = { watchings } as FullProfile
  const change = { newProfile, data: { _id: 'x' }, isWatching: false, duration: 100, position: 40 }
  movies.handleWatching(change)
  new SeriesAdapter().handleWatching({ ...change, props: { episode: { _id: 'p', childIndex: 0 } } })
  new ChannelAdapter().handleWatching({ ...change, props: { program: { i: 'p', s: 1000, e: 2000 } } })
  expect(newProfile.watchings).toMatchObject({
    movies: [{ progress: { position: 40, later }, later }],
    series: [{ children: [{ position: 40, later }], later }],
    channels: [{ programs: [{ position: 40, later }], later }],
  })
})

test('an item that left the catalogue is looked up in the hint of the caller, then in the open page', () => {
  const hint = { _id: 'x', name: 'Hint', images }
  movies.setNavState({ item: { _id: 'x', name: 'Open' } as ContentItem })
  expect(movies.lookupCatalogItem('x', hint).name).toBe('Hint')
  expect(movies.lookupCatalogItem('x', { name: 'Without images' }).name).toBe('Open')
  expect(movies.lookupCatalogItem('y', { name: 'Without images' })).toEqual({})
})

test('favourites and watchlist show titles that are not loaded from the profile, until they are noted as missing', () => {
  const gone = { _id: 'gone', name: 'Gone', images }
  profileStore.setState({
    currentProfile: {
      favorites: { movies: ['m2', 'unknown', gone] },
      watchings: { movies: [{ ...gone, kind: 'none' }] },
    },
  })
  const names = () => [movies.getFavoritesForRails(), movies.getWatchlistForRails()].map(l => l.map(i => i.name))
  expect(names()).toEqual([['Second', 'Gone'], ['Gone']])
  const missingOn = { 'favorites/movies/gone': [1], 'watchings/movies/gone': [1], 'favorites/movies/m2': [1] }
  profileStore.setState(({ currentProfile }) => ({ currentProfile: { ...currentProfile, missingOn } }))
  expect(names()).toEqual([['Second'], []])
  appStore.getState().setApplication({ menus: [{ name: 'Series' }] })
  expect(names()).toEqual([[], []])
})

test('the title of an item is its name, because translations hold its description', () => {
  expect(movies.getTitle({ name: 'Harbour', translations: [{ l: 'English', t: 'At sea' }] } as ContentItem)).toBe(
    'Harbour',
  )
})

test('a category is selected by its name, and an unknown name changes nothing', () => {
  movies.setCategoryByName('Action')
  movies.setCategoryByName('Unknown')
  const { categoryIndex, itemList } = movies.getNavState()
  expect([categoryIndex, itemList.map(({ _id }) => _id)]).toEqual([1, ['m1', 'm2', '7']])
})

test("a category without a name in the viewer's language is selected by the name that it shows", () => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  movies.setCategoryByName('Action')
  expect(movies.getNavState().categoryIndex).toBe(1)
})
