import type { ItemsById } from '../../../base/app/stores/catalogueIngest'
import type { ContentItem, ContentTypeName } from '../../../base/schemas/contentItem'
import { normalizeContentItem } from '../../../base/schemas/normalizeContentItem'
import { asText, isPlainObject, type PlainObject } from '../../../base/schemas/values'

/** Merges a loaded item with its record in the catalogue. The catalogue's locks and prices take precedence. */
export function prepareItem(raw: unknown, type: ContentTypeName, catalogue: ItemsById): ContentItem {
  const record: PlainObject = isPlainObject(raw) ? raw : {}
  const catalogueItem = catalogue.get(asText(record._id) ?? '')
  const item: PlainObject = { ...catalogueItem, ...record, _contentType: type }
  if (catalogueItem) {
    const { images, upsell, parental, payperview } = catalogueItem
    item.images = { ...images, ...(isPlainObject(record.images) && record.images) }
    item.upsell = upsell
    item.parental = parental ?? record.parental
    item.payperview = payperview ?? record.payperview
  }
  return normalizeContentItem(item, type)
}
