// Loads the catalogue of one content type: every bundle that the viewer has or could buy, joined into one.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import { appStore } from '../../../app/stores/appStore'
import { contentStore } from '../../../app/stores/contentStore'
import type { ContentTypeName } from '../../../schemas/contentItem'
import { asText, isPlainObject, recordsOf } from '../../../schemas/values'
import { deploymentFile } from '../../deploymentFile'
import { fetchJsonClassified, isFinalResponse, withStallTimeout } from '../../fetchJson'
import { isGeoBlocked, isIncomplete, recordGeoBlocked, recordLoad } from '../completeness'
import { fetchCategorySorting, mergeCategorySorting } from './categorySorting'
import { earlierBundle, geoBlockedIds, rememberBundle, wasBundleIntact } from './earlierBundles'
import { createLoadGuard, entitledBundles } from './entitlement'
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

// Without a bundle and complete: the storage doesn't have it. `fails`: it is worth another try.
type LoadedBundle = { id: string; bundle?: RawBundle; complete: boolean; fails?: boolean }

/** `arrived`: what isn't asked for again. */
type Wanted = { type: ContentTypeName; arrived?: LoadedFiles }

/** Gives false when a bundle couldn't be loaded. The type then shows the others, and what that one held before. */
export async function fetchContentBundles({ type, arrived: known = new Map() }: Wanted): Promise<boolean> {
  const { contentKey, bundleKey } = CONTENT_TYPE_CONFIG[type]
  const thisLoad = createLoadGuard(type)
  const { own, upsell } = entitledBundles(contentKey)
  const whole = JSON.stringify([type, own, upsell])
  if (known.has(whole)) return true
  const nameOf = (id: string) => `${type}/${id}`
  const load = (ids: string[]) =>
    Promise.all(
      ids.map(
        async (id): Promise<LoadedBundle> =>
          known.has(nameOf(id)) ? { id, complete: false } : makeFetchForBundle(id, contentKey),
      ),
    )
  const [ownBundles, upsellBundles, sorting] = await Promise.all([
    load(own),
    load(upsell),
    known.get(contentKey)?.json ?? fetchCategorySorting(contentKey),
  ])
  const all = [...ownBundles, ...upsellBundles]
  const arrived = all.filter(loaded => loaded.complete)
  const complete = !all.some(loaded => loaded.fails)
  // What is shown is then that of a newer load, which may lack something.
  if (thisLoad.isOutdated()) return complete && !isIncomplete(type)

  const { countryIso2 } = appStore.getState()
  const loadable = (loaded: LoadedBundle[]) =>
    loaded.flatMap(({ id, bundle: fresh, complete }) => {
      const bundle = complete ? fresh : earlierBundle(type, id)
      return bundle && shouldLoadBundle(bundle, countryIso2) ? bundle : []
    })
  const merge = (exist: RawCategory[], adding: RawBundle) => mergeContent({ exist, adding, contentKey })
  const owned = loadable(ownBundles).reduce(merge, [])
  const ownedIds = collectAllItemIds(owned, contentKey)
  const categories = loadable(upsellBundles)
    .map(bundle => markItemsAsUpsell(bundle, contentKey, ownedIds))
    .reduce(merge, owned)

  const at = Date.now()
  if (sorting) known.set(contentKey, { at, json: sorting })
  for (const { id, bundle } of arrived) {
    rememberBundle(type, id, bundle, bundle !== undefined && namesAllItems(bundle, contentKey))
    known.set(nameOf(id), { at })
  }
  // One that the product names and the storage lacks, or has without a title, may be on its way: nobody knows what it
  // holds.
  const isRead = all.every(({ id }) => known.has(nameOf(id)) && wasBundleIntact(type, id))
  const firstAt = Math.min(at, ...all.flatMap(({ id }) => known.get(nameOf(id))?.at ?? []))
  recordLoad(type, !complete ? 'incomplete' : isRead ? 'complete' : 'spoilt', firstAt)
  const withheld = new Set(all.flatMap(({ id }) => geoBlockedIds(type, id, countryIso2)))
  for (const id of collectAllItemIds(categories, contentKey)) withheld.delete(asText(id) ?? '')
  recordGeoBlocked(type, withheld)
  const { bundles, setBundlesByConfig } = contentStore.getState()
  const isShown = bundles[bundleKey].categories.some(({ customName, categoryType }) => !customName && !categoryType)
  if (complete || arrived.length > 0 || !isShown) {
    thisLoad.noteWritten()
    const hasAll = complete && isRead
    await setBundlesByConfig(
      type,
      { categories: mergeCategorySorting(categories, sorting) },
      hasAll ? id => isGeoBlocked(type, id) : undefined,
    )
  }
  if (complete) known.set(whole, { at })
  return complete
}

const isListOf = (list: unknown, isSound: (record: Record<string, unknown>) => boolean) =>
  list === undefined || (Array.isArray(list) && list.every(record => isPlainObject(record) && isSound(record)))

const namesAllItems = ({ categories }: RawBundle, contentKey: string) =>
  isListOf(categories, category => isListOf(category[contentKey], ({ _id }) => Boolean(asText(_id)))) &&
  recordsOf(categories).some(category => recordsOf(category[contentKey]).length > 0)

// A bundle is the first member of a list, which may stand in a record. Its items lie in categories.
const readBundle = (response: Response) => readJsonInSlices(response, text => (/^\s*\{/.test(text) ? 6 : 5))

// Older storages have only the second form. One time limit holds for both.
function makeFetchForBundle(id: string, folder: string): Promise<LoadedBundle> {
  return withStallTimeout(async signal => {
    const load = (file: string) =>
      fetchJsonClassified(deploymentFile(folder, 'bundles', file), { retries: 0, init: { signal }, read: readBundle })
    const current = await load(`${id}_bundle_v3.json`)
    const file = current.kind === 'ok' ? current : await load(`${id}_bundle.json`)
    if (file.kind !== 'ok') {
      const answers = [current, file]
      return { id, complete: answers.every(({ kind }) => kind === 'miss'), fails: !answers.every(isFinalResponse) }
    }

    const list = isPlainObject(file.json) ? file.json.data : file.json
    if (!Array.isArray(list)) return { id, complete: false, fails: true }
    const bundle = list.length === 0 ? {} : list[0]
    return { id, bundle: isPlainObject(bundle) ? bundle : undefined, complete: true }
  })
}
