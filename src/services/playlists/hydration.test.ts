import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { setTranslations } from '../../base/app/texts/texts'
import { abandonSignIn } from '../account/signIn/signInGuard'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { recordGeoBlocked } from '../content/catalogue/loadResults'
import { files, requests, stubStorage } from '../content/storage.fixture'
import {
  dedupeFlatById,
  formatPlaylistCount,
  getPlaylistCoverImages,
  hydratePlaylistEntries,
  unitPlaylistSources,
  unitRowsOf,
} from './hydration'
import type { PlaylistEntry } from './model'
import { ensurePlaylistParents, isPlaylistParentNotFound } from './parentsCache'

registerAdapters()

const units = (...ids: string[]) => ids.map(_id => ({ _id, name: `Unit ${_id}`, duration: '60' }))
const rated = (rating: string) => ({ parental: { ratings: [{ iso3: 'NLD', rating }] } })
const released = (window: { start?: string; end?: string }) => ({
  releaseschedule: { schedules: [{ iso3: 'NLD', ...window }] },
})
const playlist = (...items: Partial<PlaylistEntry>[]) => ({ items: items as PlaylistEntry[] })

const ALBUM = { type: 'Albums', id: 'al1', all: true }
const SERIES = { type: 'Series', id: 's1', season: 2 }
const PODCAST = { type: 'Podcasts', id: 'po1', all: true }

beforeEach(async () => {
  stubStorage()
  abandonSignIn()
  setTranslations([{ language: 'English', translations: { items: 'items' } }])
  const content = contentStore.getState()
  content.reset()
  const films = [
    { _id: 'm1', name: 'Tide', duration: 90, images: { widescreen: 'tide.jpg' } },
    { _id: 'm2', name: 'Knives', ...rated('16'), images: { widescreen: 'knives.jpg' } },
    { _id: 'm3', name: 'Taken off', ...released({ end: '1' }), images: { widescreen: 'off.jpg' } },
  ]
  await content.setBundlesByConfig('Movies', { categories: [{ movies: films }] })
  await content.setBundlesByConfig('Series', { categories: [{ series: [{ _id: 's1', name: 'Ferry' }] }] })
  const album = { _id: 'al1', name: 'Bus', artist: 'Odile', songs: units('so1', 'so2'), images: { square: 'bus.jpg' } }
  await content.setBundlesByConfig('Albums', { categories: [{ albums: [album] }] })
  files.set('series/details/s1_details.json', {
    _id: 's1',
    name: 'Ferry',
    seasons: [
      { number: 1, episodes: units('e1') },
      { number: 2, episodes: units('e2', 'e3', 'e4') },
      { number: 3, episodes: units('later'), ...released({ start: '9999999999' }) },
    ],
  })
  files.set('podcasts/details/po1_details.json', { _id: 'po1', name: 'Talk', episodes: units('new', 'old') })
  const ratings = [{ name: '16', type: 'Young Adults 16+' }]
  appStore.setState(({ application }) => ({ application: { ...application, settings: { agerating: { ratings } } } }))
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  profileStore.setState({ currentProfile: { parental: { index: 2 } } })
})

test('titles are cached for five minutes, and simultaneous calls share one request', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] })
  const { items } = playlist(ALBUM, SERIES, PODCAST, { type: 'Movies', id: 'gone' }, { type: 'Holograms', id: 'h' })
  await Promise.all([ensurePlaylistParents(items), ensurePlaylistParents(items)])
  await ensurePlaylistParents(items)
  const paths = [
    'series/details/s1_details.json',
    'podcasts/details/po1_details.json',
    'movies/details/gone_details.json',
  ]
  expect(requests.filter(path => !path.includes('gone'))).toEqual(paths.slice(0, 2))
  expect(isPlaylistParentNotFound('Movies', 'gone')).toBe(true)

  vi.setSystemTime(Date.now() + 300_000)
  expect(isPlaylistParentNotFound('Movies', 'gone')).toBe(false)
  requests.length = 0
  await ensurePlaylistParents(playlist(ALBUM, SERIES).items, { needStreams: true })
  expect(requests.sort()).toEqual(expect.arrayContaining([paths[0]]))
  vi.useRealTimers()
})

test('the number of simultaneous requests is limited, and the latest requested titles load first', async () => {
  const pendingResponses: (() => void)[] = []
  const requested: string[] = []
  vi.stubGlobal('fetch', (address: string) => {
    requested.push(/(\w+)_details/.exec(address)?.[1] ?? address)
    return new Promise(resolve => pendingResponses.push(() => resolve(Response.json({ _id: 'any' }))))
  })
  const films = (...ids: string[]) => ids.map(id => ({ type: 'Movies', id }))
  const all = ensurePlaylistParents(films('a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i'))
  const page = ensurePlaylistParents(films('h', 'x'))
  await vi.waitFor(() => expect(requested.join('')).toBe('abcdef'))
  pendingResponses.shift()?.()
  await vi.waitFor(() => expect(requested.join('')).toBe('abcdefh'))
  const pressed = ensurePlaylistParents(films('i', 'y'), { needStreams: true })
  await vi.waitFor(() => expect(requested.join('')).toBe('abcdefhiy'))
  for (const respond of pendingResponses.splice(0)) respond()
  await vi.waitFor(() => expect(requested.join('')).toBe('abcdefhiyxg'))
  for (const respond of pendingResponses) respond()
  await Promise.all([all, page, pressed])
})

test('during an outage only a few titles are requested, and the next call requests the others', async () => {
  const films = Array.from({ length: 600 }, (_, index) => ({ type: 'Movies', id: `f${index}` }))
  const requestCount = () => new Set(requests).size
  for (const { id } of films) files.set(`movies/details/${id}_details.json`, 503)
  await ensurePlaylistParents(films)
  expect(requestCount()).toBeLessThan(10)
  for (const { id } of films) files.set(`movies/details/${id}_details.json`, { _id: id })
  // One title stays broken.
  files.set('movies/details/f0_details.json', 503)
  await ensurePlaylistParents(films)
  expect(requestCount()).toBe(600)
})

test('no more titles are requested after a sign-out', async () => {
  const films = [...'abcdefgh'].map(id => ({ type: 'Movies', id }))
  const loading = ensurePlaylistParents(films)
  const requestedIds = () => [...new Set(requests.map(path => /(\w+)_details/.exec(path)?.[1]))].join('')
  await vi.waitFor(() => expect(requestedIds()).toBe('abcdef'))
  abandonSignIn()
  await loading
  expect(requestedIds()).toBe('abcdef')
})

test('each kind of entry contains its own units, and each unit has one row', async () => {
  const all = playlist(
    { ...SERIES, excluded: ['e3'] },
    { type: 'Series', id: 's1', subId: 'e2' },
    PODCAST,
    { type: 'Movies', id: 'm1' },
    { type: 'Albums', id: 'al1', subId: 'so2' },
    ALBUM,
    { type: 'Movies', id: 'm2' },
    { type: 'Movies', id: 'm3' },
    { type: 'Albums', id: 'al1', subId: 'lost' },
  )
  expect(formatPlaylistCount(all)).toBe('')
  await ensurePlaylistParents(all.items)
  expect(formatPlaylistCount(all)).toBe('7 items')
  const entries = hydratePlaylistEntries(all)
  expect(entries.map(({ title, metaScope, durationSec }) => [title, metaScope, durationSec])).toEqual([
    ['Ferry', 'S2', 120],
    ['Unit e2', 'Ferry', 60],
    ['Talk', undefined, 120],
    ['Tide', undefined, 90],
    ['Odile - Unit so2', 'Bus', 60],
    ['Bus', undefined, 120],
  ])
  const rows = unitRowsOf(entries)
  expect(rows.map(({ id, sources }) => [id, ...sources.map(({ origin }) => origin)])).toEqual([
    ['e2', 'group', 'single'],
    ['e4', 'group'],
    ['old', 'group'],
    ['new', 'group'],
    ['m1', 'single'],
    ['so2', 'single', 'group'],
    ['so1', 'group'],
  ])
  expect(dedupeFlatById(entries.flatMap(({ flat }) => flat)).map(({ id }) => id)).toEqual(rows.map(({ id }) => id))
  expect(getPlaylistCoverImages(all, 4).map(({ image }) => image)).toEqual(['tide.jpg', 'bus.jpg'])
  expect(hydratePlaylistEntries(playlist({ type: 'Series', id: 's1', all: true }))[0]?.flat).toHaveLength(4)
})

test('the number of units is complete although a series in the catalogue has no released episodes', async () => {
  const later = { number: 1, episodes: units('e1'), ...released({ start: '9999999999' }) }
  const series = [{ _id: 's9', name: 'Later', seasons: [later] }]
  await contentStore.getState().setBundlesByConfig('Series', { categories: [{ series }] })
  expect(formatPlaylistCount(playlist({ type: 'Series', id: 's9', all: true }, ALBUM))).toBe('2 items')
})

test('a unit is in a playlist by itself, or through its title unless it was excluded', () => {
  const song = { type: 'Albums', id: 'al1', subId: 'so1' }
  const origins = (...items: Partial<PlaylistEntry>[]) =>
    unitPlaylistSources(playlist(...items), song).map(({ origin }) => origin)
  expect([origins(ALBUM, song), origins({ ...ALBUM, excluded: ['so1'] }), origins()]).toEqual([
    ['group', 'single'],
    [],
    [],
  ])
  expect(
    unitPlaylistSources(playlist({ type: 'Movies', id: 'm1', all: true }), { type: 'Movies', id: 'm1' }),
  ).toHaveLength(1)
})

test("playlists omit films that have expired or aren't available in the country", async () => {
  const films = [
    { _id: 'm3', name: 'Ended', releaseschedule: { schedules: [{ iso3: 'NLD', end: '1000' }] } },
    { _id: 'm4', name: 'Abroad' },
  ]
  await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ movies: films }] })
  recordGeoBlocked('Movies', new Set(['m4']))
  const all = playlist(...['m1', 'm3', 'm4'].map(id => ({ type: 'Movies', id })))
  expect(hydratePlaylistEntries(all).map(({ title }) => title)).toEqual(['Tide'])
  expect(formatPlaylistCount(all)).toBe('1 items')
  recordGeoBlocked('Movies', new Set())
})

test('whether a title must be bought is up to date, even if its details were fetched before', async () => {
  const film = playlist({ type: 'Movies', id: 'm1' })
  const isUpsellAfter = async (upsell: boolean) => {
    const movies = [{ _id: 'm1', name: 'Tide', ...(upsell && { upsell }) }]
    await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ movies }] })
    return Boolean(hydratePlaylistEntries(film)[0]?.parent.upsell)
  }
  files.set('movies/details/m1_details.json', { _id: 'm1', name: 'Tide', streams: { url: 'tide.mpd' } })
  await isUpsellAfter(true)
  await ensurePlaylistParents(film.items, { needStreams: true })
  expect([await isUpsellAfter(false), await isUpsellAfter(true)]).toEqual([false, true])
  expect(hydratePlaylistEntries(film)[0]?.parent.streams).toMatchObject({ url: 'tide.mpd' })
})
