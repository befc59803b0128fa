// Remembers which items each bundle held when it was last loaded. The items themselves are in the content store.
import { CONTENT_TYPE_CONFIG } from '../../../../base/app/items/contentTypes'
import { contentStore } from '../../../../base/app/stores/contentStore'
import type { ContentTypeName } from '../../../../base/schemas/contentItem'
import { asText, recordsOf } from '../../../../base/schemas/values'
import { type RawBundle, type RawCategory, shouldLoadBundle } from './mergeContent'

/** `isIntact`: the bundle has items, and all its records were readable. */
type Outline = { countries: unknown; categories: { category: RawCategory; ids: string[] }[]; isIntact: boolean }

const outlines = new Map<string, Outline>()

const lastItemIds = new Map<string, string[]>()

export const bundleFileKey = (type: ContentTypeName, id: string): string => `${type}/${id}`

export function rememberBundle(
  type: ContentTypeName,
  id: string,
  bundle: RawBundle | undefined,
  isIntact: boolean,
): void {
  const { contentKey } = CONTENT_TYPE_CONFIG[type]
  const categories = recordsOf(bundle?.categories).map(({ [contentKey]: items, ...category }) => ({
    category,
    ids: recordsOf(items).flatMap(({ _id }) => asText(_id) ?? []),
  }))
  const key = bundleFileKey(type, id)
  outlines.set(key, { countries: bundle?.countries, categories, isIntact })
  if (bundle)
    lastItemIds.set(
      key,
      categories.flatMap(({ ids }) => ids),
    )
}

export const wasBundleIntact = (type: ContentTypeName, id: string): boolean =>
  outlines.get(bundleFileKey(type, id))?.isIntact === true

/**
 * The ids of the items in the bundle when the storage last had it. A newer load of the bundle creates a new array, by
 * which `refreshOffer` recognises it.
 */
export const itemIdsOf = (type: ContentTypeName, id: string) => lastItemIds.get(bundleFileKey(type, id))

/** The ids of the bundle's items if the bundle isn't for this country, otherwise none. */
export function geoBlockedIds(type: ContentTypeName, id: string, country: string): string[] {
  const outline = outlines.get(bundleFileKey(type, id))
  return !outline || shouldLoadBundle(outline, country) ? [] : outline.categories.flatMap(({ ids }) => ids)
}

export function earlierBundle(type: ContentTypeName, id: string): RawBundle | undefined {
  const outline = outlines.get(bundleFileKey(type, id))
  if (!outline) return undefined
  const { contentKey, flatListKey } = CONTENT_TYPE_CONFIG[type]
  const known = contentStore.getState()[flatListKey]
  const categories = outline.categories.flatMap(({ category, ids }) => {
    // Removes the mark `upsell`, because each load decides again which items are for sale.
    const items = ids.flatMap(itemId => known.get(itemId) ?? []).map(({ upsell: _, ...item }) => item)
    return items.length > 0 ? { ...category, [contentKey]: items } : []
  })
  return { countries: outline.countries, categories }
}
