import { expect, test, vi } from 'vitest'
import { contentStore, getHydratedBundles } from '../../app/stores/contentStore'
import { profileStore } from '../../app/stores/profileStore'
import { setOwnCategories } from '../../profiles/service/selection/ownCategories'
import { loadCatalogue } from './loadCatalogue'

vi.mock('../../content/catalogue/loading/loadContent', () => ({
  async loadContent() {
    const categories = [{ _id: 'all', movies: [{ _id: 'm1' }, { _id: 'm2' }] }]
    await contentStore.getState().setBundlesByConfig('Movies', { categories })
    return true
  },
}))

test("a profile's categories that were made without the catalogue get their titles with it", async () => {
  const profile = { id: 'a', haveFavorites: ['Movies'], favorites: { movies: ['m2'] } }
  profileStore.getState().setProfile(profile)
  setOwnCategories(profile)
  const categories = () => getHydratedBundles('Movies').categories.map(({ items }) => items.map(({ _id }) => _id))
  expect(categories()).toEqual([[]])
  await loadCatalogue()
  expect(categories()).toEqual([['m2'], ['m1', 'm2']])
})
