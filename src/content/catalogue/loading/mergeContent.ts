// Several bundles of one content type become one list of categories.
import { findTranslation } from '../../../app/items/itemNames'
import { normalizeTranslationArray } from '../../../schemas/normalizeContentItem'
import { asText, type PlainObject, recordsOf } from '../../../schemas/values'

/** As they come from the storage. The items of a category stand under the content key of their type. */
export type RawBundle = { countries?: unknown; categories?: unknown }
export type RawCategory = PlainObject

/** Without a known country, only what is meant for everywhere. */
export function shouldLoadBundle({ countries }: RawBundle, country: string): boolean {
  return !Array.isArray(countries) || countries.length === 0 || (country !== '' && countries.includes(country))
}

type Merge = { exist: RawCategory[]; adding: RawBundle; contentKey: string }

/** The first bundle is taken whole. Of the others, categories of the same name are joined, and empty ones left out. */
export function mergeContent({ exist, adding, contentKey }: Merge): RawCategory[] {
  const categories = recordsOf(adding.categories)
  if (exist.length === 0) return categories
  const merged = [...exist]
  const known = exist.map(namesOf)
  for (const category of categories) {
    const items = recordsOf(category[contentKey])
    if (items.length === 0) continue
    const names = namesOf(category)
    const place = known.findIndex(others => others.some(name => names.includes(name)))
    if (place < 0) {
      merged.push(category)
      known.push(names)
    } else merged[place] = { ...merged[place], [contentKey]: insertNew(recordsOf(merged[place]?.[contentKey]), items) }
  }
  return merged
}

// As the viewer reads it, then the first one, as not every bundle names it in all languages. Without a name, its id.
function namesOf({ translations, category_id }: RawCategory): string[] {
  const texts = normalizeTranslationArray(translations)
  const names = [findTranslation(texts), texts?.[0]?.t].flatMap(name => name || [])
  return names.length > 0 ? names : [asText(category_id)].flatMap(id => id || [])
}

// An item's `number` is the place that it wants, counted from 1.
function insertNew(known: PlainObject[], items: PlainObject[]): PlainObject[] {
  const ids = new Set(known.map(({ _id }) => _id))
  const joined = [...known]
  for (const item of items) {
    if (!ids.has(item._id)) joined.splice(Math.max(Number(item.number ?? 1) - 1, 0), 0, item)
  }
  return joined
}

export function collectAllItemIds(categories: RawCategory[], contentKey: string): Set<unknown> {
  return new Set(categories.flatMap(category => recordsOf(category[contentKey]).map(({ _id }) => _id)))
}

/** What the viewer already has is not for sale. */
export function markItemsAsUpsell(bundle: RawBundle, contentKey: string, owned: ReadonlySet<unknown>): RawBundle {
  const categories = recordsOf(bundle.categories).map(category => ({
    ...category,
    [contentKey]: recordsOf(category[contentKey]).map(item => (owned.has(item._id) ? item : { ...item, upsell: true })),
  }))
  return { ...bundle, categories }
}
