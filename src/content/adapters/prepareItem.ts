import type { FlatList } from '../../app/stores/catalogueIngest'
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { normalizeContentItem } from '../../schemas/normalizeContentItem'
import { asText, isPlainObject, type PlainObject } from '../../schemas/values'

/**
 * An item as it came in some file, laid over the catalogue's. A file adds descriptions, never access: what is for sale
 * or locked, the catalogue alone decides.
 */
export function prepareItem(raw: unknown, type: ContentTypeName, catalogue: FlatList): ContentItem {
  const record: PlainObject = isPlainObject(raw) ? raw : {}
  const known = catalogue.get(asText(record._id) ?? '')
  const item: PlainObject = { ...known, ...record, _contentType: type }
  if (known) {
    const { images, upsell, parental, payperview } = known
    item.images = { ...images, ...(isPlainObject(record.images) && record.images) }
    item.upsell = upsell
    item.parental = parental ?? record.parental
    item.payperview = payperview ?? record.payperview
  }
  return normalizeContentItem(item, type)
}
