import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { epgStore } from '../../../../base/app/stores/epgStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import { searchStore } from '../../../../base/app/stores/searchStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { registerAdapters } from '../../adapters/registerAdapters'
import { getSuggestions, rankTitleMatch, searchInContentData } from './localSearch'
import { getSearchRailResults } from './searchResults'

const item = (_contentType: string, _id: string, name: string, more = {}) =>
  ({ _id, _contentType, name, ...more }) as ContentItem
const hits = (type: string, ...names: string[]) => names.map((name, at) => item(type, `${type}${at}`, name))
const forAdults = { parental: { enabled: false, ratings: [{ iso3: 'NLD', rating: '18' }] } }

const search = (query: string) => {
  searchStore.setState({ query })
  return (slot: string) => searchInContentData(slot).map(({ name }) => name)
}

beforeEach(async () => {
  registerAdapters()
  appStore.getState().setApplication({
    menus: [{ name: 'Movies' }, { name: 'Channels' }, { name: 'Music' }],
    settings: { agerating: { ratings: [{ name: '18', type: 'Adults 18+' }] } },
  })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  profileStore.setState({ currentProfile: { parental: { index: 4 } } })
  searchStore.getState().reset()
  const channels = [
    item('Channels', 'c1', 'Late Sea News'),
    item('Channels', 'c2', 'S.E.A. One'),
    item('Channels', 'c3', 'Sea Two'),
    item('Channels', 'c4', 'Kitchen', { genres: [[{ l: 'English', t: 'Seafood' }]] }),
    item('Channels', 'c5', 'Linden'),
    item('Channels', 'c6', 'Elsewhere'),
    item('Channels', 'c7', 'Öresund'),
  ]
  await contentStore.getState().setBundlesByConfig('Channels', { categories: [{ _id: 'all', channels }] })
  const now = Date.now() / 1000
  epgStore.getState().setEpgTv([{ i: 'c5', epg: [{ i: 'p', n: 'Down by the Sea', s: now - 60, e: now + 6000 }] }])
})

test('channels are found by name, genre and current programme, and names that begin with the text come first', () => {
  expect(search(' SEA ')('channels')).toEqual(['S.E.A. One', 'Sea Two', 'Late Sea News', 'Kitchen', 'Linden'])
  for (const query of ['ore', 'Öre']) expect(search(query)('channels')).toEqual(['Öresund'])
  for (const query of ['seatwo', 'sea-two']) expect(search(query)('channels')).toEqual(['Sea Two'])
  for (const query of ['se', 'se ', '   ']) expect(search(query)('channels')).toEqual([])
})

test.each([
  ['Sea Two', 'sea', 0],
  ['S.E.A. One', 'sea', 0],
  ['Late Sea', 'sea', 1],
  ['Ocean', 'sea', 2],
  [undefined, 'sea', 2],
  ['Málaga', 'malaga', 0],
  ['Málaga', 'mlaga', 0],
  ['Südwest', 'suedwest', 0],
  ['SAT.1', 'sat 1', 1],
])('the title %j ranks for %j as %i', (title, text, rank) => {
  expect(rankTitleMatch(title, text)).toBe(rank)
})

test("a hit is replaced by the catalogue's item, which has the price, and a rail shows at most thirty", async () => {
  const movies = [item('Movies', 'Movies0', 'Own', { payperview: { enable: true, currencies: [] } })]
  await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ _id: 'all', movies }] })
  searchStore.getState().setSearchResults({ movies: hits('Movies', ...Array(40).fill('Hit')) }, {})
  searchStore.setState({ query: 'sea' })
  const found = searchInContentData('movies')
  expect(found).toHaveLength(30)
  expect(found[0]).toBe(contentStore.getState().moviesListFlat.get('Movies0'))
})

test("suggestions list each name once, without what this viewer or a television can't open, and live channels last", () => {
  profileStore.setState({ currentProfile: { parental: { index: 1 } } })
  const films = [...hits('Movies', 'Sea Two', 'Salt'), item('Movies', 'x', 'Late Night', forAdults)]
  const others = { verticals: hits('Verticals', 'Last Ferry'), games: hits('Games', 'Tug Boats') }
  const found = { movies: films, series: hits('Series', 'Salt', 'Spray'), ...others }
  searchStore.getState().setSearchResults(found, { host: [{ name: 'Ann' }] }, [{ name: 'Foam' }, {}])
  expect(getSuggestions('sea').map(({ name, type }) => `${type} ${name}`)).toEqual([
    'Movie Sea Two',
    'Movie Salt',
    'Series Spray',
    'Song Foam',
    'Actor Ann',
    'Channel Late Sea News',
  ])
  for (const query of ['   ', 'se', 'se ']) expect(getSuggestions(query)).toEqual([])
})

test('each rail shows the results of its own type', () => {
  const people = { host: [{ _id: 'p', name: 'Ann', images: { tile: 't.jpg' } }], actor: [{ name: 'Bo' }] }
  searchStore.getState().setSearchResults({ music: hits('Albums', 'Salt') }, people)
  search('sea')
  const rail = (type: string, source?: string) =>
    getSearchRailResults({
      listsPeople: source !== undefined,
      styling: { source, content: { type: 'Search', list: { type } } } as never,
    })
  expect(rail('', 'hosts')).toEqual([expect.objectContaining({ name: 'Ann', image: 't.jpg' })])
  expect(rail('', '')).toEqual([expect.objectContaining({ name: 'Bo' })])
  expect(rail('Music')).toHaveLength(1)
  expect(rail('Recordings')).toEqual([])
  expect(rail('Podcasts')).toBeUndefined()
})
