// What each bundle held when it last arrived, to stand in for it while it fails. Only the ids of its items are kept:
// the items themselves are in the content store, for as long as the viewer stays signed in.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import type { ContentTypeName } from '../../../schemas/contentItem'
import { asText, recordsOf } from '../../../schemas/values'
import type { RawBundle, RawCategory } from './mergeContent'

type Outline = { countries: unknown; categories: { category: RawCategory; ids: string[] }[] }

const outlines = new Map<string, Outline>()

export function rememberBundle(type: ContentTypeName, id: string, bundle: RawBundle | undefined): void {
  const { contentKey } = CONTENT_TYPE_CONFIG[type]
  const categories = recordsOf(bundle?.categories).map(({ [contentKey]: items, ...category }) => ({
    category,
    ids: recordsOf(items).flatMap(({ _id }) => asText(_id) ?? []),
  }))
  outlines.set(`${type}/${id}`, { countries: bundle?.countries, categories })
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
