// What a change takes along of its item: enough to list it when the catalogue is gone by the time of the write, and
// nothing of its streams.
import type { CatalogItemRef, ContentAdapter } from '../../../app/items/adapterTypes'
import type { ProfileIntent } from './changes'

/** An item, or whatever a tile shows in the place of one. */
export type ItemRef = { _id?: string; _contentType?: string } & Partial<
  Record<'name' | 'images' | 'parental' | 'url', unknown>
>

export function catalogHint(adapter: ContentAdapter, item: ItemRef): CatalogItemRef | undefined {
  const { _id, ...hint } = adapter.lookupCatalogItem(item._id ?? '', item as CatalogItemRef)
  return _id === undefined ? undefined : hint
}

export const membershipIntent = (
  kind: ProfileIntent['kind'],
  adapter: ContentAdapter,
  item: ItemRef,
  desired: boolean,
): ProfileIntent => ({ kind, contentType: adapter.type, id: item._id ?? '', desired, hint: catalogHint(adapter, item) })
