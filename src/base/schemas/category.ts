// A category of a bundle, without its items.
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { keys, maybeNumber, maybeText } from './fieldTypes'
import { normalizeTranslationArray } from './normalizeContentItem'
import type { PlainObject } from './values'

const pairs = z.optional(
  z.pipe(
    z.transform((value: unknown): unknown => normalizeTranslationArray(value)),
    z.unknown(),
  ),
)

const CategorySchema = z.looseObject({
  ...keys(maybeText, 'category_id', 'customName', 'categoryType'),
  ...keys(pairs, 'translations', 'nested'),
  position: maybeNumber,
})

export const coerceCategory = (category: PlainObject) => coerce(CategorySchema, category) as PlainObject
