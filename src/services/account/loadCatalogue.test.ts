import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { appStore } from '../../base/app/stores/appStore'
import { contentStore, getHydratedBundles } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { recordCatalogueLoad } from '../content/catalogue/loadResults'
import { setOwner } from '../profiles/owner'
import { setProfileCategories } from '../profiles/selection/profileCategories'
import { loadCatalogue } from './loadCatalogue'
import { isCatalogueOld, wasLoadIncomplete } from './refreshDue'

const load = vi.hoisted(() => ({ isComplete: true, films: ['m1', 'm2'] }))
vi.mock('../content/catalogue/loading/loadContent', () => ({
  async loadContent() {
    const categories = [{ _id: 'all', movies: load.films.map(_id => ({ _id })) }]
    await contentStore.getState().setBundlesByConfig('Movies', { categories }, () => false)
    recordCatalogueLoad('Movies', 'complete')
    vi.setSystemTime(Date.now() + 2000)
    return load.isComplete
  },
}))

beforeEach(() => appStore.setState({ product: {}, application: { settings: { allow_favorites: true } } }))
afterEach(() => void vi.useRealTimers())

test("a profile's categories that were built without the catalogue get their titles from it", async () => {
  const profile = { id: 'a', haveFavorites: ['Movies'], favorites: { movies: ['m2'] } }
  profileStore.getState().setProfile(profile)
  setProfileCategories(profile)
  const categories = () => getHydratedBundles('Movies').categories.map(({ items }) => items.map(({ _id }) => _id))
  expect(categories()).toEqual([[]])
  await loadCatalogue()
  expect(categories()).toEqual([['m2'], ['m1', 'm2']])
})

test('titles are removed from the lists after 21 days on which they were missing, unless they came back in between', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const lists = { favorites: { movies: ['m2', 'gone', 'm9'] }, watchings: { movies: [{ _id: 'gone' }] } }
  setOwner('mia')
  deviceStore.setState({ isConnectedToNetwork: true })
  profileStore.getState().setProfile({ id: 'a', ...lists })
  const missing = () => Object.keys(profileStore.getState().currentProfile.missingOn ?? {})
  for (let day = 1; day <= 20; day++) {
    // m9 is back for a day.
    load.films = day === 10 ? ['m1', 'm2', 'm9'] : ['m1', 'm2']
    for (const _ of ['morning', 'evening']) await loadCatalogue()
    await vi.waitFor(() => expect(missing()).toHaveLength(day === 10 ? 2 : 3))
    vi.setSystemTime(Date.now() + 86_400_000)
  }
  expect(profileStore.getState().currentProfile).toMatchObject(lists)
  vi.setSystemTime(Date.now() + 30 * 86_400_000)
  await loadCatalogue()
  await vi.waitFor(() => expect(missing()).toEqual(['favorites/movies/m9']))
  expect(profileStore.getState().currentProfile).toMatchObject({
    favorites: { movies: ['m2', 'm9'] },
    watchings: { movies: [] },
  })
})

test('a catalogue is outdated if the country has changed during its load', async () => {
  contentStore.getState().reset()
  appStore.setState({ countryIso2: 'NL' })
  const loading = loadCatalogue()
  appStore.setState({ countryIso2: 'BE' })
  await loading
  expect(isCatalogueOld()).toBe(true)
  await loadCatalogue()
  expect(isCatalogueOld()).toBe(false)
})

test('a new category is inserted in front, and the page keeps showing its current one', async () => {
  const profile = { id: 'a', haveFavorites: ['Movies'], favorites: {} }
  contentStore.getState().reset()
  profileStore.getState().setProfile(profile)
  await loadCatalogue()
  startNavigation('Home')
  Navigation.navigate('Movies')
  profileStore.getState().setProfile({ ...profile, favorites: { movies: ['m2'] } })
  await loadCatalogue()
  expect(getHydratedBundles('Movies').categories.map(({ items }) => items.length)).toEqual([1, 2])
  expect(contentStore.getState().movieNav.categoryIndex).toBe(1)
})

test.each([
  [true, false, true],
  [true, true, false],
  // Without a connection, an incomplete load doesn't prove that files are missing.
  [false, false, false],
])('online: %s, all files loaded: %s, files are missing: %s', async (isConnectedToNetwork, isComplete, isMissing) => {
  deviceStore.setState({ isConnectedToNetwork })
  load.isComplete = isComplete
  await loadCatalogue()
  expect(wasLoadIncomplete()).toBe(isMissing)
})
