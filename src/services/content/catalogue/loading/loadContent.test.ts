import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import { contentStore, getHydratedBundles } from '../../../../base/app/stores/contentStore'
import { deviceStore } from '../../../../base/app/stores/deviceStore'
import { epgStore } from '../../../../base/app/stores/epgStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import { abandonSignIn } from '../../../account/signIn/signInGuard'
import { signOut } from '../../../account/signOut'
import { findStaleEntries } from '../../../profiles/selection/pruneStaleProfileData'
import { registerAdapters } from '../../adapters/registerAdapters'
import { epgDateText } from '../../guide/epgBundles'
import { files, requests, stubStorage } from '../../storage.fixture'
import { fetchContentList } from '../contentLists'
import { isCatalogueMissing, isLoadCompleteAndRecent } from '../loadResults'
import { filterMenusWithoutContent } from '../menus'
import { getFavoritesForRails } from '../profileLists'
import { loadContent } from './loadContent'

registerAdapters()

const MENUS = ['Home', 'TV Guide', 'Channels', 'Movies', 'Series', 'Podcasts', 'Games', 'Audiobooks']
const guideFile = `channels/epg/li1_${epgDateText()}_minified_bundle.json`

const category = (folder: string, description: string, ...items: object[]) => ({
  category_id: description,
  translations: [{ name: 'English', description, genre: description }],
  [folder]: items,
})
const film = (_id: string, more = {}) => ({ _id, name: _id, images: {}, ...more })

beforeEach(() => {
  signOut()
  stubStorage(MENUS)
  authStore.setState({
    user: {
      username: 'demo',
      customer: { billing_country: 'NLD' },
      extra_products: [{ product: { _id: 'p2', items: { bundles: { movies: ['mo2'] } } } }],
    },
  })
  appStore.setState({
    countryIso2: 'NL',
    product: {
      bundles: { movies: ['mo1', 'mo3'], series: ['se1'], channels: ['li1'] },
      upsell_bundles: { moviesUpsell: ['mo9'] },
    },
  })
  files.set('movies/bundles/mo1_bundle_v3.json', { data: [{ categories: [category('movies', 'Drama', film('m1'))] }] })
  files.set('movies/bundles/mo2_bundle.json', [
    { categories: [category('movies', 'Drama', film('m2', { number: 1 }))] },
  ])
  files.set('movies/bundles/mo3_bundle_v3.json', [
    { countries: ['BE'], categories: [category('movies', 'Drama', film('m3'))] },
  ])
  files.set('movies/bundles/mo9_bundle_v3.json', [
    { categories: [category('movies', 'Action', film('m2'), film('m8'))] },
  ])
  files.set('movies/bundles/global-category-sorting.json', { categories: [{ category_id: 'Action', position: 1 }] })
  files.set('movies/actors/mo1_bundle_actors.json', [{ _id: 'm1', name: 'Ann Bo' }])
  files.set('series/bundles/se1_bundle_v3.json', [{ categories: [category('series', 'Drama', film('s1'))] }])
  files.set('channels/bundles/li1_bundle_v3.json', [{ categories: [category('channels', 'News', film('ch1'))] }])
  files.set('providers/providers.json', [
    { name: 'Studio X', logo: 'x.svg' },
    { name: 'Studio Y', logo: null },
  ])
  files.set(guideFile, [{ i: 'ch1', n: 'One', d: 1, epg: [{ i: 'p1', n: 'News', s: 1, e: 2 }] }])
})

const shownMenus = () => appStore.getState().application.menus?.map(({ name }) => name)
const categoriesOf = (type: 'Movies' | 'Series' | 'Channels') =>
  getHydratedBundles(type).categories.map(({ category_id, items }) => [category_id, ...items.map(({ _id }) => _id)])

test('the whole catalogue of the viewer is loaded', async () => {
  expect(await loadContent()).toBe(true)
  expect(categoriesOf('Movies')).toEqual([
    ['Action', 'm2', 'm8'],
    ['Drama', 'm2', 'm1'],
  ])
  const { moviesListFlat, actors, providerLogos } = contentStore.getState()
  expect([...moviesListFlat.values()].map(({ _id, upsell }) => [_id, upsell === true])).toEqual([
    ['m2', false],
    ['m8', true],
    ['m1', false],
  ])
  expect(actors).toHaveLength(1)
  expect([...providerLogos]).toEqual([['Studio X', 'x.svg']])
  expect(epgStore.getState().epgTv).toMatchObject([{ i: 'ch1', epg: [{ n: 'News' }] }])
  expect(requests.filter(path => /^(albums|games|radios)/.test(path))).toEqual([])
  expect(shownMenus()).toEqual(['Home', 'TV Guide', 'Channels', 'Movies', 'Series', 'Audiobooks'])
})

test('a load waits for the guide for five seconds at most', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const respond = fetch
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('/epg/')) await new Promise(resolve => setTimeout(resolve, 6000))
    return respond(address)
  })
  const onLoaded = vi.fn()
  void loadContent().then(onLoaded)
  await vi.advanceTimersByTimeAsync(4900)
  expect(onLoaded).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  expect(onLoaded).toHaveBeenCalledWith(true)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(epgStore.getState().epgTv).toHaveLength(1)
})

test.each([
  ['responds with 500', 500],
  ['does not respond', 'no response'],
  ['is invalid JSON', '<html>'],
  ['has another shape', { error: 'down' }],
])('a bundle that %s leaves the rest usable', async (_, file) => {
  files.set('movies/bundles/mo1_bundle_v3.json', file)
  files.set('series/bundles/se1_bundle_v3.json', file)
  expect(await loadContent()).toBe(false)
  expect(categoriesOf('Movies')).toContainEqual(['Drama', 'm2'])
  expect(categoriesOf('Channels')).toEqual([['News', 'ch1']])
  expect(isLoadCompleteAndRecent('Series')).toBe(false)
  expect(isLoadCompleteAndRecent('Channels')).toBe(true)
  expect(shownMenus()).toContain('Series')
  expect(filterMenusWithoutContent().map(({ name }) => name)).toContain('Series')
})

test('a missing bundle is no failure: its menu is hidden until the bundle is back, and its favourites stay', async () => {
  const channels = files.get('channels/bundles/li1_bundle_v3.json')
  files.set('channels/bundles/li1_bundle_v3.json', 410)
  expect(await loadContent()).toBe(true)
  expect(shownMenus()).not.toContain('TV Guide')
  expect(findStaleEntries({ id: 'a', favorites: { channels: ['ch1'] } }, 0).missing).toEqual([])
  files.set('channels/bundles/li1_bundle_v3.json', channels)
  await loadContent()
  expect(shownMenus()).toContain('TV Guide')
})

test('files that the storage refuses are not requested again, and items whose files it refuses later stay', async () => {
  files.set('movies/bundles/mo9_bundle_v3.json', 403)
  files.set('movies/bundles/mo9_bundle.json', 403)
  files.set('movies/actors/mo1_bundle_actors.json', 403)
  expect(await loadContent()).toBe(true)
  expect(isLoadCompleteAndRecent('Movies')).toBe(false)

  for (const path of files.keys()) if (path.startsWith('movies')) files.set(path, 403)
  expect(await loadContent()).toBe(true)
  expect(categoriesOf('Movies')).toContainEqual(['Drama', 'm2', 'm1'])
})

test.each([[[]], [{ data: [{ categories: [] }] }], [[{ categories: [category('movies', 'Drama')] }]]])(
  'no favourite counts as removed when a bundle has shrunk to %j',
  async file => {
    files.set('movies/bundles/mo1_bundle_v3.json', file)
    expect(await loadContent()).toBe(true)
    expect(categoriesOf('Movies')).toContainEqual(['Drama', 'm2'])
    expect(findStaleEntries({ id: 'a', favorites: { movies: ['m1'] } }, 0).missing).toEqual([])
  },
)

test('a favourite that is only available in another country is hidden, but does not count as removed', async () => {
  await loadContent()
  const profile = { id: 'a', favorites: { movies: [film('m1'), film('m3'), 'gone'] } }
  profileStore.getState().setProfile(profile)
  expect(findStaleEntries(profile, 0).missing).toEqual(['favorites/movies/gone'])
  expect(getFavoritesForRails('Movies').map(({ _id }) => _id)).toEqual(['m1'])

  appStore.setState({ countryIso2: 'BE' })
  await loadContent()
  expect(getFavoritesForRails('Movies').map(({ _id }) => _id)).toEqual(['m1', 'm3'])
})

test('after a change of country, lists leave out what is only available in the other country', async () => {
  const list = async () => (await fetchContentList('Movies', 'top')).map(({ _id }) => _id)
  files.set('movies/lists/top_list.json', [{ items: [film('m1'), film('m3')] }])
  appStore.setState({ countryIso2: 'BE' })
  await loadContent()
  expect(await list()).toEqual(['m1', 'm3'])

  appStore.setState({ countryIso2: 'NL' })
  await loadContent()
  expect(await list()).toEqual(['m1'])
})

test('a later load that fails removes nothing', async () => {
  await loadContent()
  for (const path of files.keys()) files.set(path, 503)
  expect(await loadContent()).toBe(false)
  expect(categoriesOf('Movies')).toHaveLength(2)
  expect(contentStore.getState().actors).toHaveLength(1)
  expect(epgStore.getState().epgTv).toHaveLength(1)
})

test.each([
  [403, true],
  [404, true],
  [503, false],
])('the catalogue counts as missing if all its files have the status %i: %s', async (status, isMissing) => {
  const films = files.get('movies/bundles/mo1_bundle_v3.json')
  for (const path of files.keys()) files.set(path, status)
  await loadContent()
  expect(isCatalogueMissing()).toBe(isMissing)
  files.set('movies/bundles/mo1_bundle_v3.json', films)
  await loadContent()
  expect(isCatalogueMissing()).toBe(false)
})

test('without a connection the menus stay as they are', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  await loadContent()
  expect(shownMenus()).toEqual(MENUS)
})

test('a load that ends after signing out stores nothing', async () => {
  const loading = loadContent()
  signOut()
  await loading
  expect(categoriesOf('Movies')).toEqual([])
  expect(epgStore.getState().epgTv).toEqual([])
})

/** Returns a function that lets the load end. */
function beginSlowLoad(): () => Promise<boolean> {
  const originalFetch = fetch
  let release = () => {}
  const slow = new Promise<void>(resolve => {
    release = resolve
  })
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('mo1_bundle_v3')) await slow
    return originalFetch(address)
  })
  const loading = loadContent()
  vi.stubGlobal('fetch', originalFetch)
  return () => {
    release()
    return loading
  }
}

test('an older load that ends later does not undo what was bought meanwhile', async () => {
  const endOlder = beginSlowLoad()
  appStore.setState({ product: { bundles: { movies: ['mo1', 'mo9'] } } })
  expect(await loadContent()).toBe(true)
  await endOlder()
  expect(contentStore.getState().moviesListFlat.get('m8')?.upsell).toBeUndefined()
})

test('an older load that ends later does not count as complete if the newer one lacks something', async () => {
  const bundle = files.get('movies/bundles/mo1_bundle_v3.json')
  const endOlder = beginSlowLoad()
  files.set('movies/bundles/mo1_bundle_v3.json', 503)
  expect(await loadContent()).toBe(false)
  files.set('movies/bundles/mo1_bundle_v3.json', bundle)
  expect(await endOlder()).toBe(false)
})

test('a menu is hidden if the profile may see nothing in it', async () => {
  const rated = { parental: { enabled: false, ratings: [{ iso3: 'NLD', rating: '18' }] } }
  files.set('series/bundles/se1_bundle_v3.json', [{ categories: [category('series', 'Drama', film('s1', rated))] }])
  await loadContent()
  const menus = (level: number) => {
    profileStore.setState({ currentProfile: { id: 'a1', parental: { index: level } } })
    return filterMenusWithoutContent().map(({ name }) => name)
  }
  const { application } = appStore.getState()
  const ratings = [{ name: '18', type: 'Adults 18+' }]
  appStore.setState({ application: { ...application, settings: { agerating: { ratings } } } })
  expect(menus(4)).toEqual(['Home', 'TV Guide', 'Channels', 'Movies', 'Series'])
  expect(menus(1)).toEqual(['Home', 'TV Guide', 'Channels', 'Movies'])
  // A later load doesn't show the menu again.
  await loadContent()
  expect(shownMenus()).toEqual(['Home', 'TV Guide', 'Channels', 'Movies'])
})

test('a bundle that fails keeps its old items, while the others are updated', async () => {
  await loadContent()
  files.set('movies/bundles/mo1_bundle_v3.json', 503)
  files.set('movies/bundles/mo2_bundle.json', [{ categories: [category('movies', 'Drama', film('m4'))] }])
  for (const _ of ['once', 'again']) {
    expect(await loadContent()).toBe(false)
    expect(categoriesOf('Movies')).toContainEqual(['Drama', 'm4', 'm1'])
  }

  abandonSignIn()
  contentStore.getState().reset()
  await loadContent()
  expect(categoriesOf('Movies')).toContainEqual(['Drama', 'm4'])
})

test('after a load that lacked files only those are requested, until the viewer wants a full reload', async () => {
  const [bundle, actors] = ['movies/bundles/mo1_bundle_v3.json', 'movies/actors/mo1_bundle_actors.json']
  const [films, people] = [files.get(bundle), files.get(actors)]
  const stillMissing = 'series/actors/se1_bundle_actors.json'
  for (const path of [bundle, actors, stillMissing]) files.set(path, 503)
  expect(await loadContent()).toBe(false)
  const requestedIn = async (isFullReload = false) => {
    requests.length = 0
    await loadContent(isFullReload)
    return new Set(requests)
  }
  const older = 'movies/bundles/mo1_bundle.json'
  expect(await requestedIn()).toEqual(new Set([bundle, older, actors, stillMissing]))

  files.set(bundle, films)
  files.set(actors, people)
  await requestedIn()
  expect(await requestedIn()).toEqual(new Set([stillMissing]))
  expect(categoriesOf('Movies')).toEqual([
    ['Action', 'm2', 'm8'],
    ['Drama', 'm2', 'm1'],
  ])
  const { moviesListFlat } = contentStore.getState()
  expect([...moviesListFlat.values()].flatMap(({ _id, upsell }) => (upsell ? _id : []))).toEqual(['m8'])
  expect(contentStore.getState().actors).toHaveLength(1)
  expect([isLoadCompleteAndRecent('Movies'), isLoadCompleteAndRecent('Series')]).toEqual([true, true])

  // Titles that the viewer has bought meanwhile are no longer for sale.
  appStore.setState({ product: { bundles: { movies: ['mo1', 'mo9'], series: ['se1'], channels: ['li1'] } } })
  expect(await requestedIn()).toEqual(new Set([stillMissing]))
  expect(contentStore.getState().moviesListFlat.get('m8')?.upsell).toBeUndefined()
  expect(await requestedIn(true)).toContain(bundle)
})

test('an item that a later load lacks counts as removed, unless that load is incomplete', async () => {
  const missingTitles = () => findStaleEntries({ id: 'a', watchings: { movies: [{ _id: 'm1' }] } }, 0).missing
  await loadContent()
  files.set('movies/bundles/mo1_bundle_v3.json', [{ categories: [category('movies', 'Drama', film('m5'))] }])
  files.set('movies/bundles/mo2_bundle.json', 503)
  await loadContent()
  expect(missingTitles()).toEqual([])
  files.set('movies/bundles/mo2_bundle.json', [{ categories: [category('movies', 'Drama', film('m2'))] }])
  await loadContent()
  expect(missingTitles()).toEqual(['watchings/movies/m1'])
})

test('an actor file that is not a list counts as failed', async () => {
  await loadContent()
  files.set('movies/actors/mo1_bundle_actors.json', { error: 'down' })
  expect(await loadContent()).toBe(false)
  expect(contentStore.getState().actors).toHaveLength(1)
})

test('invalid categories, records and guide rows are left out without affecting the others', async () => {
  const seasons = [{ _id: [] }, { _id: 2 }]
  const series = [{ _id: { toString: 1 } }, { _id: true }, null, { _id: 7, seasons }]
  files.set('series/bundles/se1_bundle_v3.json', [{ categories: [{ category_id: 1, translations: 'Drama', series }] }])
  files.set(guideFile, [{ i: {} }, { i: 'ch1', n: 1, epg: [null, { n: ['News'], ge: 'Talk', s: 1, e: 2 }] }])
  expect(await loadContent()).toBe(true)
  const { categories } = getHydratedBundles('Series')
  expect(categories).toMatchObject([{ category_id: '1', items: [{ _id: '7', seasons: [{ _id: '2' }] }] }])
  expect(categories[0]).not.toHaveProperty('translations')
  const favorites = { series: ['may be an invalid one'], movies: ['gone'] }
  expect(findStaleEntries({ id: 'a', favorites }, 0).missing).toEqual(['favorites/movies/gone'])
  expect(epgStore.getState().epgTv).toMatchObject([{ i: 'ch1', n: '1', epg: [{ s: 1, n: undefined, ge: undefined }] }])
})
