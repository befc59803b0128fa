// Loads the catalogue of one content type: every bundle that the viewer has or could buy, joined into one.
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentTypeName } from '../../schemas/contentItem'
import { isPlainObject } from '../../schemas/values'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified, withTimeLimit } from '../fetchJson'
import { fetchCategorySorting, mergeCategorySorting } from './categorySorting'
import { recordLoad } from './completeness'
import { entitledBundles, watchSession } from './entitlement'
import {
  collectAllItemIds,
  markItemsAsUpsell,
  mergeContent,
  type RawBundle,
  type RawCategory,
  shouldLoadBundle,
} from './mergeContent'
import { readInParts } from './parseInParts'

// Without a bundle and complete: the storage doesn't have it.
type LoadedBundle = { bundle?: RawBundle; complete: boolean }

// Gives false when a bundle couldn't be loaded. The type then shows the others, or what it showed before.
export async function fetchContentBundles({ type }: { type: ContentTypeName }): Promise<boolean> {
  const { contentKey, bundleKey } = CONTENT_TYPE_CONFIG[type]
  const isSameSession = watchSession()
  const { own, upsell } = entitledBundles(contentKey)
  const load = (ids: string[]) => Promise.all(ids.map(id => makeFetchForBundle(id, contentKey)))
  const [ownBundles, upsellBundles, sorting] = await Promise.all([
    load(own),
    load(upsell),
    fetchCategorySorting(contentKey),
  ])
  if (!isSameSession()) return false

  const { countryIso2 } = appStore.getState()
  const loadable = (loaded: LoadedBundle[]) =>
    loaded.flatMap(({ bundle }) => (bundle && shouldLoadBundle(bundle, countryIso2) ? bundle : []))
  const merge = (exist: RawCategory[], adding: RawBundle) => mergeContent({ exist, adding, contentKey })
  const owned = loadable(ownBundles).reduce(merge, [])
  const ownedIds = collectAllItemIds(owned, contentKey)
  const categories = loadable(upsellBundles)
    .map(bundle => markItemsAsUpsell(bundle, contentKey, ownedIds))
    .reduce(merge, owned)

  const complete = [...ownBundles, ...upsellBundles].every(loaded => loaded.complete)
  recordLoad(type, complete)
  const { bundles, setBundlesByConfig } = contentStore.getState()
  const isShown = bundles[bundleKey].categories.some(({ customName, categoryType }) => !customName && !categoryType)
  if (complete || !isShown) await setBundlesByConfig(type, { categories: mergeCategorySorting(categories, sorting) })
  return complete
}

// A bundle is the first member of a list, which may stand in a record. Its items lie in categories.
const readBundle = (response: Response) => readInParts(response, text => (/^\s*\{/.test(text) ? 6 : 5))

// Older storages have only the second form. One time limit holds for both.
function makeFetchForBundle(id: string, folder: string): Promise<LoadedBundle> {
  return withTimeLimit(async signal => {
    const load = (file: string) =>
      fetchJsonClassified(deploymentFile(folder, 'bundles', file), { retries: 0, init: { signal }, read: readBundle })
    const current = await load(`${id}_bundle_v3.json`)
    const file = current.kind === 'ok' ? current : await load(`${id}_bundle.json`)
    if (file.kind !== 'ok') return { complete: current.kind === 'miss' && file.kind === 'miss' }

    const list = isPlainObject(file.json) ? file.json.data : file.json
    if (!Array.isArray(list)) return { complete: false }
    return { bundle: isPlainObject(list[0]) ? list[0] : undefined, complete: true }
  })
}
