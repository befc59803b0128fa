import { findTranslation } from '../../../../base/app/items/itemNames'
import { normalizeTranslationArray } from '../../../../base/schemas/normalizeContentItem'
import { asText, type PlainObject, recordsOf } from '../../../../base/schemas/values'

/** A bundle in the form of its file: each category holds its items under the content key of their type. */
export type RawBundle = { countries?: unknown; categories?: unknown }
export type RawCategory = PlainObject

/** If the country is unknown, bundles with a restriction are left out. */
export function shouldLoadBundle({ countries }: RawBundle, country: string): boolean {
  return !Array.isArray(countries) || countries.length === 0 || (country !== '' && countries.includes(country))
}

type Merge = { exist: RawCategory[]; adding: RawBundle; contentKey: string }

/** Merges the categories of a bundle into the existing ones with the same name. */
export function mergeContent({ exist, adding, contentKey }: Merge): RawCategory[] {
  const categories = recordsOf(adding.categories)
  if (exist.length === 0) return categories
  const merged = [...exist]
  const known = exist.map(namesOf)
  for (const category of categories) {
    const items = recordsOf(category[contentKey])
    if (items.length === 0) continue
    const names = namesOf(category)
    const index = known.findIndex(others => others.some(name => names.includes(name)))
    if (index < 0) {
      merged.push(category)
      known.push(names)
    } else merged[index] = { ...merged[index], [contentKey]: insertNew(recordsOf(merged[index]?.[contentKey]), items) }
  }
  return merged
}

// The names by which categories of different bundles are matched: the one in the viewer's language, and the first one.
// Without names, the id.
function namesOf({ translations, category_id }: RawCategory): string[] {
  const texts = normalizeTranslationArray(translations)
  const names = [findTranslation(texts), texts?.[0]?.t].flatMap(name => name || [])
  return names.length > 0 ? names : [asText(category_id)].flatMap(id => id || [])
}

// An item's `number` is the index at which it is inserted, counted from 1.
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

/** Marks the items of a bundle as for sale, except those that the viewer already has. */
export function markItemsAsUpsell(bundle: RawBundle, contentKey: string, owned: ReadonlySet<unknown>): RawBundle {
  const categories = recordsOf(bundle.categories).map(category => ({
    ...category,
    [contentKey]: recordsOf(category[contentKey]).map(item => (owned.has(item._id) ? item : { ...item, upsell: true })),
  }))
  return { ...bundle, categories }
}
