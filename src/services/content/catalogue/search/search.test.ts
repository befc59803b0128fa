import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import { contentStore } from '../../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { registerAdapters } from '../../adapters/registerAdapters'
import { recordGeoBlocked } from '../loadResults'
import { buildSearchUrl, fetchContentSearch, fetchContributorContent } from './search'

const hidden = { schedules: [{ iso3: 'NLD', start: '', end: '1' }] }
const searchResponse = {
  movie: {
    hits: [
      { id: 'm1', title: 'Harbour', thumb: 'm1.jpg', provider: 'Studio X', cast: ['Ann Bo', 7] },
      { id: 'm2', title: 'Tide', cast: ['Ann Bowen'] },
    ],
  },
  series: { hits: [{ id: 's1', title: 'Low Water', cast: [' ann BO '], releaseSchedule: hidden }] },
  album: {
    hits: [
      { id: 'al1', title: 'Salt' },
      { id: 'al2', title: 'Old Salt', releaseSchedule: hidden },
    ],
  },
  song: {
    hits: [
      { id: 'so1', title: 'Spray', albumId: 'al1', albumName: 'Salt', trackNumber: 3, cast: ['Ann Bo'] },
      { id: 'so2', albumId: 'al2' },
      { id: 'so3' },
    ],
  },
  artist: { hits: [{ id: 'p1', title: 'Ann Bo', thumb: 'ann.jpg' }] },
  channel: { hits: [{ id: 'ch1' }] },
  podcast: { hits: [] },
  game: 'none',
}

const requested = vi.fn()

function respond(body: unknown, status = 200) {
  requested.mockReset()
  vi.stubGlobal('fetch', async (address: string, init: RequestInit) => {
    requested(address)
    init.signal?.throwIfAborted()
    return Response.json(body, { status })
  })
}

beforeEach(() => {
  respond(searchResponse)
  appStore.setState({
    application: { client: 'Demo', deployment: 'Main', branding: { service: 'One' } },
    selectedLanguageCode: '',
  })
  const extra_products = [{ product: { _id: 'p2' } }, {}, { product: { _id: 'p3' } }]
  authStore.setState({
    sessionJwt: 'secret',
    user: { customer: { billing_country: 'NLD' }, base_product: { product: { _id: 'p1' } }, extra_products },
  })
})

test('the URL of a search has the parameters that the service expects', () => {
  expect(buildSearchUrl('salt & sea')).toBe(
    '/search/get?client=Demo&deployment=Main&service=One&token=secret&q=salt%20%26%20sea&language=en&product_ids=p1%2Cp2%2Cp3',
  )
})

test('hits become items, people and songs, and a song without its album is left out', async () => {
  const { slots, people, songs } = await fetchContentSearch('ann')
  expect(Object.keys(slots)).toEqual(['movies', 'series', 'music'])
  expect(slots.movies?.[0]).toMatchObject({
    _id: 'm1',
    _contentType: 'Movies',
    name: 'Harbour',
    images: { tile: 'm1.jpg', logo: '' },
    provider: { name: 'Studio X' },
  })
  expect(slots.movies?.[1]).toEqual({
    _id: 'm2',
    _contentType: 'Movies',
    name: 'Tide',
    images: { logo: '' },
    cast: ['Ann Bowen'],
  })
  expect(people).toMatchObject({ artist: [{ name: 'Ann Bo', images: { square: 'ann.jpg' } }] })
  expect(songs).toEqual([
    {
      _contentType: 'AlbumSong',
      _id: 'so1',
      name: 'Spray',
      parent_id: 'al1',
      parent_name: 'Salt',
      artist: 'Ann Bo',
      number: 3,
    },
  ])
})

test('a hit with invalid fields does not affect the others', async () => {
  const odd = { id: 7, title: 12, thumb: {}, cast: 'Ann Bo', parental: '16', releaseSchedule: 7 }
  respond({ movie: { hits: [{ title: 'Lost' }, { ...odd, id: {} }, odd, { id: 'm2', title: 'Tide' }] } })
  const images = { logo: '' }
  expect((await fetchContentSearch('ann')).slots.movies).toEqual([
    { _id: '7', _contentType: 'Movies', name: '12', images },
    { _id: 'm2', _contentType: 'Movies', name: 'Tide', images },
  ])
})

test('the titles of a person are the visible ones with exactly that name in the cast', async () => {
  const { slots, personImage } = await fetchContributorContent('  ANN bo')
  expect(Object.entries(slots).map(([slot, items]) => [slot, items.map(({ _id }) => _id)])).toEqual([
    ['movies', ['m1']],
  ])
  expect(personImage).toBe('ann.jpg')
  requested.mockReset()
  expect(await fetchContributorContent('  ')).toEqual({ slots: {} })
  expect(requested).not.toHaveBeenCalled()
  respond(searchResponse, 500)
  await expect(fetchContributorContent('Ann Bo')).rejects.toThrow()
})

test('a hit that the catalogue hides from the viewer is not shown', async () => {
  registerAdapters()
  const catalogue = (_contentType: string, _id: string) =>
    new Map([[_id, { _id, _contentType, releaseschedules: hidden } as unknown as ContentItem]])
  contentStore.setState({ moviesListFlat: catalogue('Movies', 'm1'), albumsListFlat: catalogue('Albums', 'al1') })
  expect((await fetchContributorContent('Ann Bo')).slots).toEqual({})
  expect((await fetchContentSearch('ann')).songs).toEqual([])
  contentStore.getState().reset()
})

test('titles that are blocked in this country are not found', async () => {
  recordGeoBlocked('Movies', new Set(['m1']))
  recordGeoBlocked('Albums', new Set(['al1']))
  const { slots, songs } = await fetchContentSearch('ann')
  expect([slots.movies?.map(({ _id }) => _id), songs]).toEqual([['m2'], []])
  for (const type of ['Movies', 'Albums'] as const) recordGeoBlocked(type, new Set())
})

test('a search without a session, after a failure or when it is cancelled has no results', async () => {
  const nothing = { slots: {}, people: {}, songs: [], fault: 'error_network' }
  expect(await fetchContentSearch('ann', AbortSignal.abort())).toEqual(nothing)
  const outage = { ...nothing, fault: 'error_outage' }
  respond(searchResponse, 500)
  expect(await fetchContentSearch('ann')).toEqual(outage)
  for (const record of [['no record'], { success: false }, { error: 'index_missing' }]) {
    respond(record)
    expect(await fetchContentSearch('ann')).toEqual(outage)
  }
  authStore.setState({ sessionJwt: null })
  respond(searchResponse)
  expect(await fetchContentSearch('ann')).toEqual(nothing)
  expect(requested).not.toHaveBeenCalled()
})
