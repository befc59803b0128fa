import { expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { toCatalogueItem } from '../content/catalogue/catalogueItems'
import { fetchContentBundles } from '../content/catalogue/loading/contentBundles'
import { files, stubStorage } from '../content/storage.fixture'
import { refreshOffer } from './currentOffer'

test('a refresh updates the price of a title from its bundle, or returns false', async () => {
  registerAdapters()
  stubStorage(['Movies'])
  appStore.setState({ product: { bundles: { movies: ['mo1'] } } })
  const film = { _id: 'm1', _contentType: 'Movies', name: 'Ferry', payperview: { currencies: [{ credits_rented: 3 }] } }
  const dearer = { ...film, payperview: { currencies: [{ credits_rented: 5 }] } }
  files.set('movies/bundles/mo1_bundle_v3.json', [{ categories: [{ category_id: 'c', movies: [dearer] }] }])
  expect(await refreshOffer(film as ContentItem)).toBe(true)
  expect(toCatalogueItem(film as ContentItem)).toMatchObject(dearer)
  files.set('movies/bundles/mo1_bundle_v3.json', 503)
  expect(await refreshOffer(film as ContentItem)).toBe(false)
})

test.each([
  ['responds with an error', 503, ['in-intact']],
  ['is incomplete', '[{"categories":[{"category_id":"c","movies":[{"_id":"in-bro', ['in-intact']],
  ['is refused', 403, ['in-intact', 'in-none']],
  ['is missing', 404, ['in-intact', 'in-none']],
])('a bundle that %s stops only the sales of its own titles', async (_, response, stillSold) => {
  registerAdapters()
  stubStorage(['Movies'])
  appStore.setState({ product: { bundles: { movies: ['intact', 'broken'] } } })
  const setBundle = (name: string, ...ids: string[]) =>
    files.set(`movies/bundles/${name}_bundle_v3.json`, [
      { categories: [{ category_id: 'c', movies: ids.map(_id => ({ _id, name: _id })) }] },
    ])
  setBundle('intact', 'in-intact', 'in-both')
  setBundle('broken', 'in-broken', 'in-both')
  const soldTitles = async () => {
    const sold: string[] = []
    for (const _id of ['in-intact', 'in-broken', 'in-both', 'in-none'])
      if (await refreshOffer({ _id, _contentType: 'Movies' } as ContentItem)) sold.push(_id)
    return sold
  }
  expect(await soldTitles()).toHaveLength(4)
  files.set('movies/bundles/broken_bundle_v3.json', response)
  expect(await soldTitles()).toEqual(stillSold)
  expect(await soldTitles()).toEqual(stillSold)
})

test('a title is still sold if the catalogue is loaded again while its price is checked', async () => {
  registerAdapters()
  stubStorage(['Movies'])
  appStore.setState({ product: { bundles: { movies: ['mo2'] } } })
  const film = { _id: 'm2', _contentType: 'Movies', name: 'Harbour' } as ContentItem
  files.set('movies/bundles/mo2_bundle_v3.json', [{ categories: [{ category_id: 'c', movies: [film] }] }])
  const { fetch } = globalThis
  let respond = () => {}
  const delay = new Promise<void>(resolve => {
    respond = resolve
  })
  vi.stubGlobal('fetch', (address: string) => delay.then(() => fetch(address)))
  const isSold = refreshOffer(film)
  vi.stubGlobal('fetch', fetch)
  await fetchContentBundles({ type: 'Movies' })
  respond()
  expect(await isSold).toBe(true)
})
