// Playlists and categories of one profile on several devices, with and without a connection.
import { expect, test, vi } from 'vitest'
import { film, idsOf, installFakeTimers, openHousehold } from '../profiles/household.fixture'

type Household = Awaited<ReturnType<typeof openHousehold>>
type Device = Awaited<ReturnType<Household['annasDevice']>>

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 10_000 })

const newPlaylist = (device: Device, name: string) => {
  const result = device.createPlaylist(name, 'video')
  if ('error' in result) throw new Error(result.error)
  return result.id
}

async function stored(home: Household) {
  const { playlists, customCategories = [] } = await home.profile()
  return {
    playlists: playlists?.custom?.map(({ name, items = [] }) => [name, items.map(({ id }) => id)]),
    categories: customCategories.map(({ name, content }) => [name, content]),
  }
}

const WALK = ['Evening walk', ['al2', 'al5', 'po1', 'ab2']]

test('the changes of two devices that were offline are merged', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const tablet = await home.annasDevice({ name: 'tablet' })
  for (const device of [tv, tablet]) device.connect(false)

  const road = newPlaylist(tv, 'Road trip')
  await tv.addToPlaylists({ type: 'Movies', id: 'm1' }, [road, 'pl_weekend'])
  tv.renamePlaylist('pl_weekend', 'Sunday')
  tv.createCategory('Movies', 'Sun')
  tv.updateCategoryTitles('Movies', 'Rainy days', ['m1'])

  await tablet.addToPlaylists({ type: 'Movies', id: 'm2' }, ['pl_weekend'])
  newPlaylist(tablet, 'Late')
  tablet.updateCategoryTitles('Movies', 'Rainy days', ['m37'], false)
  tablet.updateCategoryTitles('Movies', 'Rainy days', ['m2'])
  expect(tablet.resolvePlaylist('pl_weekend')?.items).toHaveLength(5)

  for (const device of [tv, tablet]) {
    device.connect(true)
    await device.drainPendingProfileIntents()
  }
  const both = {
    playlists: [WALK, ['Sunday', ['m3', 's2', 'm41', 'm8', 'm1', 'm2']], ['Road trip', ['m1']], ['Late', []]],
    categories: [
      ['Rainy days', ['m54', 'm21', 'm1', 'm2']],
      ['Sun', []],
    ],
  }
  expect(await stored(home)).toEqual(both)
  expect(
    tablet
      .getPlaylists('video')
      .filter(({ isDefault }) => !isDefault)
      .map(({ name }) => name)
      .sort(),
  ).toEqual(['Late', 'Road trip', 'Sunday'])
  expect([...tv.waiting(), ...tablet.waiting()]).toEqual([])
})

test("a deleted category stays deleted although another device, which didn't know, has removed a title from it", async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const tablet = await home.annasDevice({ name: 'tablet' })
  tv.connect(false)
  tv.deleteCategory('Movies', 'Rainy days')
  tablet.updateCategoryTitles('Movies', 'Rainy days', ['m37'], false)
  await tablet.drainPendingProfileIntents()
  expect((await stored(home)).categories).toEqual([['Rainy days', ['m54', 'm21']]])

  tv.connect(true)
  await tv.drainPendingProfileIntents()
  expect((await stored(home)).categories).toEqual([])
})

test('changes that another device has overwritten are repeated with the next write', async () => {
  const home = await openHousehold()
  const before = await home.profile()
  const tv = await home.annasDevice()
  const road = newPlaylist(tv, 'Road trip')
  await tv.addToPlaylists({ type: 'Movies', id: 'm1' }, [road])
  tv.createCategory('Movies', 'Sun')
  tv.updateCategoryTitles('Movies', 'Sun', ['m1'])
  tv.renameCategory('Movies', 'Sun', 'Snow')
  tv.createCategory('Movies', 'Sun')
  await eventually(async () => expect((await stored(home)).categories).toHaveLength(3))
  const after = await stored(home)
  // Another device, which had read the document before these changes, writes its copy.
  await home.put('demo', 'profile_a1.json', before)
  tv.addSearchToHistory('tides')
  await eventually(async () => expect((await home.profile()).searches).toContain('tides'))
  const { playlists, categories } = await stored(home)
  expect(playlists).toEqual(after.playlists)
  expect(categories.map(([name]) => name).sort()).toEqual(['Rainy days', 'Snow', 'Sun'])

  // Changes that are stored already aren't repeated.
  tv.addSearchToHistory('harbour')
  await eventually(async () => expect((await home.profile()).searches?.[0]).toBe('harbour'))
  expect(await stored(home)).toEqual({ playlists, categories })
})

test('the categories show the changes of another device after the next write', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const films = ['m1', 'm25', 'm41', 'm3'].map(film)
  await tv.contentStore.getState().setBundlesByConfig('Movies', { categories: [{ _id: 'all', movies: films }] })
  tv.toggleListCategory('Movies', 'haveFavorites', true)
  tv.toggleListCategory('Movies', 'haveWatchlist', false)
  await tv.drainPendingProfileIntents()
  const profileCategories = () =>
    tv
      .getHydratedBundles('Movies')
      .categories.filter(({ customName }) => customName)
      .map(({ categoryType, customName, items }) => [categoryType ?? customName, idsOf(items)])
  expect(profileCategories()).toEqual([
    ['favorites', ['m25', 'm41', 'm3']],
    ['Rainy days', []],
  ])

  const tablet = await home.annasDevice({ name: 'tablet' })
  tablet.manageFavorite({ item: film('m1') })
  tablet.createCategory('Movies', 'Sun')
  tablet.updateCategoryTitles('Movies', 'Sun', ['m3'])
  await tablet.drainPendingProfileIntents()

  await tv.watch('m25', 60)
  expect(tv.favoriteStatus(film('m1'))).toBe(true)
  expect(profileCategories()).toEqual([
    ['favorites', ['m25', 'm41', 'm3', 'm1']],
    ['Sun', ['m3']],
    ['Rainy days', []],
  ])
})

test('the categories of the favourites and the watchlist follow these lists immediately', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const movies = Array.from({ length: 30 }, (_, index) => film(`new${index}`))
  await tv.contentStore.getState().setBundlesByConfig('Movies', { categories: [{ _id: 'all', movies }] })
  tv.toggleListCategory('Movies', 'haveFavorites', true)
  tv.toggleListCategory('Movies', 'haveWatchlist', true)
  const itemsOf = (type: string) =>
    idsOf(tv.getHydratedBundles('Movies').categories.find(({ categoryType }) => categoryType === type)?.items)
  for (const expected of [['new3'], []]) {
    tv.manageFavorite({ item: film('new3') })
    expect(itemsOf('favorites')).toEqual(expected)
  }

  // A full watchlist drops its oldest titles.
  for (const { _id } of movies) await tv.watch(_id, 60)
  const newest = idsOf(movies.slice(10).reverse())
  expect(itemsOf('watchlist')).toEqual(newest)
  // The title moves to the front of the profile's list, but not in the category.
  await tv.watch('new15', 90)
  expect(itemsOf('watchlist')).toEqual(newest)
})

test('names, limits and defaults are checked before anything is written', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  expect([
    tv.createPlaylist('WEEKEND ', 'video'),
    tv.renamePlaylist('default:video', 'x'),
    tv.renamePlaylist('gone', 'x'),
    tv.deletePlaylist('default:audio'),
    tv.createCategory('Movies', 'rainy days'),
  ]).toEqual([
    { error: 'duplicate_name' },
    { error: 'not_allowed' },
    { error: 'not_found' },
    { error: 'not_allowed' },
    'category_name_exists',
  ])
  expect(await tv.addToPlaylists({ type: 'Movies', id: 'm1' }, ['pl_walk', 'default:video', 'gone'])).toEqual({
    ...{ pl_walk: 'rejected', gone: 'rejected' },
    'default:video': 'added',
  })
  expect(Object.keys(tv.getUnitPlaylistSources({ type: 'Movies', id: 'm1' }))).toEqual(['default:video'])
})

test("a playlist has the service's time, even on a television whose clock is years behind", async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  const now = Date.now()
  vi.setSystemTime(now - 3 * 365 * 86_400_000)
  const id = newPlaylist(tv, 'Late')
  await tv.addToPlaylists({ type: 'Movies', id: 'm1' }, [id])
  const late = tv.store().currentProfile.playlists?.custom?.find(one => one.id === id)
  for (const date of [late?.createdAt, late?.items?.[0]?.addedAt]) expect(date).toBeGreaterThan(now - 60_000)
})
