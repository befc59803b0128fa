// Splits the categories of a bundle file into lists of item ids, and a map of the items.
import { coerceCategory } from '../../schemas/category'
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { normalizeContentItem } from '../../schemas/normalizeContentItem'
import { asText, recordsOf } from '../../schemas/values'

export type ItemsById = ReadonlyMap<string, ContentItem>

export type Category = {
  itemsInCategory: string[]
  category_id?: string
  position?: number
  translations?: { l?: string; t?: string }[]
  /** `customName` or `categoryType` is set if the profile has added the category. */
  customName?: string
  categoryType?: string
  [key: string]: unknown
}

/** Whether the profile has added the category. */
export const isOwnCategory = ({ customName, categoryType }: Category): boolean => Boolean(customName || categoryType)

type IngestResult = { categories: Category[]; items: Map<string, ContentItem> }

/** Yields after each item, so that `runInSlices` can interrupt it. */
export function* ingestCategories(
  categories: unknown,
  itemsKey: string,
  type: ContentTypeName,
): Generator<void, IngestResult> {
  const items: IngestResult['items'] = new Map()
  const converted: Category[] = []
  for (const { [itemsKey]: members, ...category } of recordsOf(categories)) {
    const itemsInCategory: string[] = []
    for (const member of recordsOf(members)) {
      const id = asText(member._id)
      if (!id) continue
      items.set(id, normalizeContentItem({ ...member, _contentType: type }, type))
      itemsInCategory.push(id)
      yield
    }
    converted.push({ ...coerceCategory(category), itemsInCategory })
  }
  return { categories: converted, items }
}
