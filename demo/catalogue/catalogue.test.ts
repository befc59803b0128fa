/*
 * Checks the demo catalogue against the app's own schemas, release rules and rail limit. Titles,
 * bundles, lists and search results are built by the same functions that the other catalogue
 * modules export, all with one shared context. Many expectations name ids directly, so a change to
 * the records can require a change here.
 */
import { expect, test } from 'vitest'
import { SHOW_MORE_ITEM_THRESHOLD } from '../../src/base/app/constants'
import { releaseState } from '../../src/base/app/items/releaseWindow'
import { SCHEMA_BY_CONTENT_TYPE } from '../../src/base/schemas/contentItem'
import { LatestResponseSchema } from '../../src/base/schemas/latest'
import { normalizeContentItem } from '../../src/base/schemas/normalizeContentItem'
import { describeFaults } from '../../src/base/schemas/parse'
import { bundleFile, FOLDER_DEFINITIONS, FOLDERS, type Folder } from './folders'
import { actorsOf, curatedList, latestEpisodes, relatedTitles, unitList } from './lists'
import { films, lists, series } from './records'
import { search } from './search'

/**
 * The time is in whole seconds and read once, so that all tests see the same moment.
 */
const context = { origin: 'http://localhost:4000', now: Math.floor(Date.now() / 1000) }
/**
 * Pairs each id with its folder, because an item can only be built through the definition of its
 * folder.
 */
const titles = FOLDERS.flatMap(folder => FOLDER_DEFINITIONS[folder].records.map(({ id }) => ({ folder, id })))

type Item = { _id: string; number?: number }

/**
 * Collects ids over all categories of a bundle. A title with two genres appears twice, and a
 * bundle without titles gives an empty list.
 */
const idsIn = (folder: Folder, bundle: string) =>
  (bundleFile(folder, bundle, context)?.data[0]?.categories ?? []).flatMap(category =>
    (category[folder] as Item[]).map(({ _id }) => _id),
  )

test('every title matches the schema of its type', () => {
  const found = titles.flatMap(({ folder, id }) => {
    const { type, item } = FOLDER_DEFINITIONS[folder]
    // Loaders read a film's `number` in its category, but the schema of films doesn't have it.
    const { number, ...film } = item(id, context) as Item
    // Films go to the schema without their number; all other types get it back.
    const sent = folder === 'movies' ? film : { ...film, number }
    const normalized = normalizeContentItem({ ...sent, _contentType: type }, type)
    // The cast only satisfies the compiler. At run time the schema is looked up by the real type.
    const result = SCHEMA_BY_CONTENT_TYPE[type as 'Movies'].safeParse(normalized)
    return result.success ? [] : describeFaults(result.error).map(fault => `${id}: ${fault}`)
  })
  // Comparing with an empty list, rather than a boolean, makes a failure print each fault with the
  // id of its title.
  expect(found).toEqual([])
})

test('every title belongs to a bundle, and ids and names are unique', () => {
  // Names the bundles that records choose for themselves along with the default of each folder. A
  // title whose genres match no category is missing from its bundle file, and so from this list
  // too.
  const bundled = [
    ...['mo1', 'mo2', 'mo3', 'mo9'].flatMap(bundle => idsIn('movies', bundle)),
    ...idsIn('series', 'se1'),
    ...['li1', 'li2', 'li9'].flatMap(bundle => idsIn('channels', bundle)),
    ...idsIn('albums', 'mu9'),
    ...idsIn('verticals', 'rl9'),
    ...(
      [
        'albums',
        'podcasts',
        'audiobooks',
        'playlists',
        'radios',
        'cams',
        'rssfeeds',
        'courses',
        'shorts',
        'verticals',
        'games',
      ] as const
    ).flatMap(folder => idsIn(folder, FOLDER_DEFINITIONS[folder].bundle)),
  ]
  // Sets are compared because titles with several genres repeat.
  expect(new Set(bundled)).toEqual(new Set(titles.map(({ id }) => id)))
  // Ids must be unique across all folders, but names only among films and series.
  expect(new Set(titles.map(({ id }) => id)).size).toBe(titles.length)
  expect(new Set([...films, ...series].map(({ name }) => name)).size).toBe(films.length + series.length)
})

test('a rail has room for all action films, but not for all dramas', () => {
  const country = 'NLD'
  // Leaves out 'mo3', which is limited to Belgium, and films that aren't available in the chosen
  // country at this time.
  const visible = films.filter(({ id, bundle }) => {
    const film = FOLDER_DEFINITIONS.movies.item(id, context) as Parameters<typeof releaseState>[0]
    return bundle !== 'mo3' && releaseState(film, context.now, country) === 'AVAILABLE'
  })
  const inGenre = (name: string) => visible.filter(({ genres }) => genres.includes(name)).length
  expect(inGenre('Drama')).toBeGreaterThan(SHOW_MORE_ITEM_THRESHOLD)
  // Action must hit the threshold exactly, while drama must exceed it. Adding a film to either
  // genre, or changing when it is released, can therefore matter here.
  expect(inGenre('Action')).toBe(SHOW_MORE_ITEM_THRESHOLD)
})

test('lists only contain titles of the catalogue, except for one withdrawn film', () => {
  const unknown = Object.entries(lists).flatMap(([folder, named]) =>
    Object.keys(named).flatMap(name => {
      // Songs and podcast episodes are units of a collection, so their lists come from another
      // function than those of whole titles.
      const listOf = folder === 'songs' || folder === 'pods' ? unitList : curatedList
      const items = (listOf(folder, name, context)?.[0]?.items ?? []) as { _id: string; name?: string }[]
      // An item without a name is taken as one that the catalogue couldn't resolve.
      return items.filter(item => !item.name).map(({ _id }) => `${folder}/${name}: ${_id}`)
    }),
  )
  expect(unknown).toEqual(['movies/top: m999'])
  // The id reads as series, season, episode: the third episode of the first season of s2.
  expect(curatedList('mixed', 'mix', context)?.[0]?.items).toContainEqual(
    expect.objectContaining({ _id: 's2-1-3', contentType: 'SeriesEpisode', grandparent_id: 's2' }),
  )
})

test('the latest episode belongs to a released season', () => {
  const latest = latestEpisodes(context)
  expect(LatestResponseSchema.safeParse(latest).success).toBe(true)
  expect(latest.find(({ id }) => id === 's2')?.latest?._id).toBe('s2-1-6')
})

test('related titles share a genre, and those with the same people come first', () => {
  const related = relatedTitles('movies', 'm29', context)?.map(({ contentItem }) => (contentItem as Item)._id)
  // toEqual also checks the order, so m33 has to come before m28 in spite of its higher number.
  expect(related).toEqual(['m33', 'm28', 'm30', 'm31', 'm32'])
  expect(relatedTitles('movies', 'm999', context)).toBeUndefined()
})

// The columns are the query and the expected films, series and people. A word that matches nothing
// gives empty lists, whereas a blank query gives no groups at all, hence the undefined values in
// the last row.
test.each([
  ['harb', ['m1'], [], []],
  ['SEA upside', ['m29'], [], []],
  ['ferr', ['m8'], ['s2'], []],
  ['solberg', ['m1', 'm18', 'm34', 'm46', 'm55', 'm60'], ['s2'], ['Mira Solberg']],
  ['cobbles', [], [], []],
  ['souffle', [], [], []],
  [' ', undefined, undefined, undefined],
])('a search for %j finds the expected films, series and people', (query, movies, shows, people) => {
  const found = search(query, context)
  expect(found.movie?.hits.map(({ id }) => id)).toEqual(movies)
  expect(found.series?.hits.map(({ id }) => id)).toEqual(shows)
  expect(found.actor?.hits.map(({ title }) => title)).toEqual(people)
})

test('the list of people has an entry for each of their titles', () => {
  expect(actorsOf('movies', 'mo1')).toContainEqual(
    expect.objectContaining({ _id: 'm1', t: 'm', name: 'Mira Solberg', image: 'mira-solberg.jpg' }),
  )
})
