// Reduces an item to what a change stores of it, to list it without the catalogue.
import type { CatalogItemRef, ContentAdapter } from '../../../base/app/items/adapterTypes'
import type { ProfileIntent } from './changes'

/** An item, or an incomplete record of one. */
export type ItemRef = { _id?: string; _contentType?: string } & Partial<
  Record<'name' | 'images' | 'parental' | 'url', unknown>
>

export function catalogRecordOf(adapter: ContentAdapter, item: ItemRef): CatalogItemRef | undefined {
  const { _id, ...hint } = adapter.lookupCatalogItem(item._id ?? '', item as CatalogItemRef)
  return _id === undefined ? undefined : hint
}

export const createMembershipChange = (
  kind: ProfileIntent['kind'],
  adapter: ContentAdapter,
  item: ItemRef,
  desired: boolean,
): ProfileIntent => ({
  kind,
  contentType: adapter.type,
  id: item._id ?? '',
  desired,
  hint: catalogRecordOf(adapter, item),
})
