import { beforeEach, expect, test } from 'vitest'
import { setCategories } from './catalogue.fixture'
import { contentStore, getChannelBundles, getHydratedBundles } from './contentStore'

const state = () => contentStore.getState()
const film = (_id: string, name = _id) => ({ _id, name, images: {} })
const category = (category_id: string, ...movies: object[]) => ({ category_id, movies })
const shownCategories = () =>
  getHydratedBundles('Movies').categories.map(({ category_id, customName, items }) => [
    customName ?? category_id,
    ...items.map(item => item.name),
  ])

beforeEach(() => state().reset())

test('a bundle becomes categories of ids, and a map of items', async () => {
  await state().setBundlesByConfig('Movies', {
    categories: [
      {
        ...category('drama', film('a'), film('b'), { name: 'no id' }, { _id: '' }),
        translations: [{ name: 'English', description: 'Drama' }],
      },
      category('new', film('a', 'later')),
      { category_id: 'empty' },
      null,
    ],
  })
  expect(state().bundles.movies.categories).toEqual([
    { category_id: 'drama', translations: [{ l: 'English', t: 'Drama' }], itemsInCategory: ['a', 'b'] },
    { category_id: 'new', itemsInCategory: ['a'] },
    { category_id: 'empty', itemsInCategory: [] },
  ])
  expect([...state().moviesListFlat.keys()]).toEqual(['a', 'b'])
  expect(state().moviesListFlat.get('a')).toMatchObject({ name: 'later', _contentType: 'Movies' })
  expect(shownCategories()).toEqual([['drama', 'later', 'b'], ['new', 'later'], ['empty']])
  expect(getHydratedBundles('Movies')).toBe(getHydratedBundles('Movies'))
})

test.each([
  ['are sorted by number, whichever bundle they come from', [5, 20, 19, undefined], [undefined, 5, 19, 20]],
  ["keep the operator's sequence if the first one has no number", [undefined, 5, 2], [undefined, 5, 2]],
])('channels %s', (_how, numbers, order) => {
  const items = numbers.map((number, index) => ({ _id: `ch${index}`, ...(number && { number }) }))
  setCategories('Channels', [{ items }])
  expect(getChannelBundles().categories[0]?.items.map(item => item.number)).toEqual(order)
})

test("a reload replaces the catalogue's categories, but keeps the viewer's own before them", async () => {
  await state().setBundlesByConfig('Movies', { categories: [category('old', film('a'))] })
  const { categories } = getHydratedBundles('Movies')
  for (const customName of ['Yours', 'Mine']) {
    state().setOwnCategories('Movies', [
      { customName, itemsInCategory: ['a'] },
      { categoryType: 'favorites', itemsInCategory: [] },
    ])
  }
  // The operator's categories stay the same objects.
  expect(getHydratedBundles('Movies').categories[2]).toBe(categories[0])

  await state().setBundlesByConfig('Movies', { categories: [category('fresh', film('b'))] })
  expect(shownCategories()).toEqual([['Mine', 'a'], [undefined], ['fresh', 'b']])
  await state().setBundlesByConfig('Movies', { categories: 'broken' })
  expect(shownCategories()).toEqual([['Mine', 'a'], [undefined]])
})

test('types load in parallel, the later load of a type wins, and a reset cancels all loads', async () => {
  const many = category('many', ...Array.from({ length: 3000 }, (_, index) => film(`m${index}`)))
  await Promise.all([
    state().setBundlesByConfig('Movies', { categories: [many] }),
    state().setBundlesByConfig('RSSFeeds', { categories: [{ rssfeeds: [{ _id: 'f', name: 'Feed' }] }] }),
    state().setBundlesByConfig('Movies', { categories: [category('later', film('a'))] }),
  ])
  expect(shownCategories()).toEqual([['later', 'a']])
  expect(getHydratedBundles('RSSFeeds').categories[0]?.items[0]?.name).toBe('Feed')

  const loading = state().setBundlesByConfig('Movies', { categories: [many] })
  state().reset()
  await loading
  expect(shownCategories()).toEqual([])
})

test('navigation states are found by type and by the name of the menu', () => {
  state().setNavigationState('Music', { itemIndex: 3 })
  state().setNavigationState('Playlists', { itemIndex: 4 })
  state().setPlaylistNav({ playlistId: 'p' })
  const before = state()
  state().setNavigationState('constructor', { itemIndex: 5 })
  expect(state()).toBe(before)
  expect(before.albumNav).toMatchObject({ item: null, itemIndex: 3 })
  expect(before.playlistsNav.itemIndex).toBe(4)
  expect(before.playlistNav).toEqual({ playlistId: 'p', playlist: null, selectedKind: 'audio' })
})

test('latest episodes accumulate by type, and those of podcasts are also available separately', () => {
  state().setLatestEpisodes('Podcasts', new Map([['p1', { name: 'One' }]]))
  state().setLatestEpisodes('Podcasts', new Map([['p2', { name: 'Two' }]]))
  state().setLatestEpisodes('Series', new Map([['s1', { name: 'Nine' }]]))
  expect([...state().podcastLatest.keys()]).toEqual(['p1', 'p2'])
  expect([...state().latestEpisodes.get('Podcasts')!.keys()]).toEqual(['p1', 'p2'])
})
