// From the categories of a bundle to what the content store holds: ids in categories, and prepared items by id.
import { coerceCategory } from '../../schemas/category'
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { normalizeContentItem } from '../../schemas/normalizeContentItem'
import { asText, recordsOf } from '../../schemas/values'

export type FlatList = ReadonlyMap<string, ContentItem>

export type Category = {
  itemsInCategory: string[]
  category_id?: string
  position?: number
  translations?: { l?: string; t?: string }[]
  /** The viewer's own categories have one of these. */
  customName?: string
  categoryType?: string
  [key: string]: unknown
}

type Ingested = { categories: Category[]; items: Map<string, ContentItem> }

/**
 * Pauses after each item: see slices.ts.
 * Items that are already prepared, the very objects of `known`, aren't given back.
 */
export function* ingest(
  categories: unknown,
  itemsKey: string,
  type: ContentTypeName,
  known?: FlatList,
): Generator<void, Ingested> {
  const items: Ingested['items'] = new Map()
  const stored: Category[] = []
  for (const { [itemsKey]: members, ...category } of recordsOf(categories)) {
    const itemsInCategory: string[] = []
    for (const member of recordsOf(members)) {
      const id = asText(member._id)
      if (!id) continue
      if (known?.get(id) !== member) items.set(id, normalizeContentItem({ ...member, _contentType: type }, type))
      itemsInCategory.push(id)
      yield
    }
    stored.push({ ...coerceCategory(category), itemsInCategory })
  }
  return { categories: stored, items }
}
