// Loads the catalogue of one content type: the bundles that the viewer has or could buy, merged into one.
import { elapsedTimeMs } from '../../../../base/app/clocks/deviceClock'
import { CONTENT_TYPE_CONFIG } from '../../../../base/app/items/contentTypes'
import { appStore } from '../../../../base/app/stores/appStore'
import { isOwnCategory } from '../../../../base/app/stores/catalogueIngest'
import { contentStore } from '../../../../base/app/stores/contentStore'
import type { ContentTypeName } from '../../../../base/schemas/contentItem'
import { asText, isPlainObject, recordsOf } from '../../../../base/schemas/values'
import { deploymentFileUrl } from '../../deploymentFileUrl'
import { fetchJsonClassified, isFinalResponse, withStallTimeout } from '../../fetchJson'
import { isGeoBlocked, isLoadIncomplete, recordCatalogueLoad, recordGeoBlocked } from '../loadResults'
import { fetchCategorySorting, mergeCategorySorting } from './categorySorting'
import { bundleFileKey, earlierBundle, geoBlockedIds, rememberBundle, wasBundleIntact } from './earlierBundles'
import { createLoadGuard, ownAndUpsellBundles } from './entitlement'
import {
  collectAllItemIds,
  markItemsAsUpsell,
  mergeContent,
  type RawBundle,
  type RawCategory,
  shouldLoadBundle,
} from './mergeContent'
import { readJsonInSlices } from './parseJsonInSlices'
import type { LoadedFiles } from './unfinishedLoad'

// `complete`: this load has received the bundle, or the storage doesn't have it. `fails`: the load failed, but a retry
// may succeed.
type LoadedBundle = { id: string; bundle?: RawBundle; complete: boolean; fails?: boolean }

/** `loadedFiles`: files that needn't be requested again. */
type LoadOptions = { type: ContentTypeName; loadedFiles?: LoadedFiles }

/** Returns false if a retry may load a missing bundle. */
export async function fetchContentBundles({ type, loadedFiles = new Map() }: LoadOptions): Promise<boolean> {
  const { contentKey, bundleKey } = CONTENT_TYPE_CONFIG[type]
  const thisLoad = createLoadGuard(type)
  const { own, upsell } = ownAndUpsellBundles(contentKey)
  const allBundlesKey = JSON.stringify([type, own, upsell])
  if (loadedFiles.has(allBundlesKey)) return true
  const keyOf = (id: string) => bundleFileKey(type, id)
  const load = (ids: string[]) =>
    Promise.all(
      ids.map(
        async (id): Promise<LoadedBundle> =>
          loadedFiles.has(keyOf(id)) ? { id, complete: false } : makeFetchForBundle(id, contentKey),
      ),
    )
  const [ownBundles, upsellBundles, sorting] = await Promise.all([
    load(own),
    load(upsell),
    loadedFiles.get(contentKey)?.json ?? fetchCategorySorting(contentKey),
  ])
  const all = [...ownBundles, ...upsellBundles]
  const loadedBundles = all.filter(loaded => loaded.complete)
  const complete = !all.some(loaded => loaded.fails)
  // The result of an outdated load isn't stored.
  if (thisLoad.isOutdated()) return complete && !isLoadIncomplete(type)

  const { countryIso2 } = appStore.getState()
  const usableBundles = (loaded: LoadedBundle[]) =>
    loaded.flatMap(({ id, bundle: fresh, complete }) => {
      const bundle = complete ? fresh : earlierBundle(type, id)
      return bundle && shouldLoadBundle(bundle, countryIso2) ? bundle : []
    })
  const merge = (exist: RawCategory[], adding: RawBundle) => mergeContent({ exist, adding, contentKey })
  const owned = usableBundles(ownBundles).reduce(merge, [])
  const ownedIds = collectAllItemIds(owned, contentKey)
  const categories = usableBundles(upsellBundles)
    .map(bundle => markItemsAsUpsell(bundle, contentKey, ownedIds))
    .reduce(merge, owned)

  const at = elapsedTimeMs()
  if (sorting) loadedFiles.set(contentKey, { at, json: sorting })
  for (const { id, bundle } of loadedBundles) {
    rememberBundle(type, id, bundle, bundle !== undefined && isBundleIntact(bundle, contentKey))
    loadedFiles.set(keyOf(id), { at })
  }
  // While a bundle is missing or damaged, titles that the catalogue lacks don't count as removed.
  const isIntact = all.every(({ id }) => loadedFiles.has(keyOf(id)) && wasBundleIntact(type, id))
  const firstAt = Math.min(at, ...all.flatMap(({ id }) => loadedFiles.get(keyOf(id))?.at ?? []))
  recordCatalogueLoad(type, !complete ? 'incomplete' : isIntact ? 'complete' : 'damaged', firstAt)
  const geoBlocked = new Set(all.flatMap(({ id }) => geoBlockedIds(type, id, countryIso2)))
  for (const id of collectAllItemIds(categories, contentKey)) geoBlocked.delete(asText(id) ?? '')
  recordGeoBlocked(type, geoBlocked)
  const { bundles, setBundlesByConfig } = contentStore.getState()
  const hasContent = bundles[bundleKey].categories.some(category => !isOwnCategory(category))
  if (complete || loadedBundles.length > 0 || !hasContent) {
    thisLoad.noteWritten()
    const isWholeCatalogue = complete && isIntact
    await setBundlesByConfig(
      type,
      { categories: mergeCategorySorting(categories, sorting) },
      isWholeCatalogue ? id => isGeoBlocked(type, id) : undefined,
    )
  }
  if (complete) loadedFiles.set(allBundlesKey, { at })
  return complete
}

const isListOf = (list: unknown, isValid: (record: Record<string, unknown>) => boolean) =>
  list === undefined || (Array.isArray(list) && list.every(record => isPlainObject(record) && isValid(record)))

const isBundleIntact = ({ categories }: RawBundle, contentKey: string) =>
  isListOf(categories, category => isListOf(category[contentKey], ({ _id }) => Boolean(asText(_id)))) &&
  recordsOf(categories).some(category => recordsOf(category[contentKey]).length > 0)

// Inside a category's list of items, five brackets are open, or six in files that wrap everything in a record.
const readBundle = (response: Response) => readJsonInSlices(response, text => (/^\s*\{/.test(text) ? 6 : 5))

// Falls back to the file in the older format. One timeout covers both requests.
function makeFetchForBundle(id: string, folder: string): Promise<LoadedBundle> {
  return withStallTimeout(async signal => {
    const load = (file: string) =>
      fetchJsonClassified(deploymentFileUrl(folder, 'bundles', file), {
        retries: 0,
        init: { signal },
        read: readBundle,
      })
    const current = await load(`${id}_bundle_v3.json`)
    const file = current.kind === 'ok' ? current : await load(`${id}_bundle.json`)
    if (file.kind !== 'ok') {
      const responses = [current, file]
      return { id, complete: responses.every(({ kind }) => kind === 'miss'), fails: !responses.every(isFinalResponse) }
    }

    const list = isPlainObject(file.json) ? file.json.data : file.json
    if (!Array.isArray(list)) return { id, complete: false, fails: true }
    const bundle = list.length === 0 ? {} : list[0]
    return { id, bundle: isPlainObject(bundle) ? bundle : undefined, complete: true }
  })
}
