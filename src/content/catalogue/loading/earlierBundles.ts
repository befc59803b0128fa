// What each bundle held when it last arrived, to stand in for it while it fails or isn't asked for. Only the ids of its
// items are kept: the items themselves are in the content store, for as long as the viewer stays signed in.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import type { ContentTypeName } from '../../../schemas/contentItem'
import { asText, recordsOf } from '../../../schemas/values'
import { type RawBundle, type RawCategory, shouldLoadBundle } from './mergeContent'

/** `isRead`: nothing of it is spoilt. */
type Outline = { countries: unknown; categories: { category: RawCategory; ids: string[] }[]; isRead: boolean }

const outlines = new Map<string, Outline>()

export function rememberBundle(
  type: ContentTypeName,
  id: string,
  bundle: RawBundle | undefined,
  isRead: boolean,
): void {
  const { contentKey } = CONTENT_TYPE_CONFIG[type]
  const categories = recordsOf(bundle?.categories).map(({ [contentKey]: items, ...category }) => ({
    category,
    ids: recordsOf(items).flatMap(({ _id }) => asText(_id) ?? []),
  }))
  outlines.set(`${type}/${id}`, { countries: bundle?.countries, categories, isRead })
}

export const wasBundleIntact = (type: ContentTypeName, id: string): boolean =>
  outlines.get(`${type}/${id}`)?.isRead === true

/** Of all items that it held and that are only for other countries. */
export function geoBlockedIds(type: ContentTypeName, id: string, country: string): string[] {
  const outline = outlines.get(`${type}/${id}`)
  return !outline || shouldLoadBundle(outline, country) ? [] : outline.categories.flatMap(({ ids }) => ids)
}

export function earlierBundle(type: ContentTypeName, id: string): RawBundle | undefined {
  const outline = outlines.get(`${type}/${id}`)
  if (!outline) return undefined
  const { contentKey, flatListKey } = CONTENT_TYPE_CONFIG[type]
  const known = contentStore.getState()[flatListKey]
  const categories = outline.categories.flatMap(({ category, ids }) => {
    // What is for sale is decided anew at each load.
    const items = ids.flatMap(itemId => known.get(itemId) ?? []).map(({ upsell: _, ...item }) => item)
    return items.length > 0 ? { ...category, [contentKey]: items } : []
  })
  return { countries: outline.countries, categories }
}
