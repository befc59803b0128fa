// Refreshes the price of a title before its purchase.
import { getTypeConfig } from '../../base/app/items/contentTypes'
import type { ContentItem } from '../../base/schemas/contentItem'
import { fetchContentBundles } from '../content/catalogue/loading/contentBundles'
import { itemIdsOf } from '../content/catalogue/loading/earlierBundles'
import { ownAndUpsellBundles } from '../content/catalogue/loading/entitlement'

/** Returns whether the title's price counts as current. */
export async function refreshOffer({ _contentType: type, _id }: ContentItem): Promise<boolean> {
  const { own, upsell } = ownAndUpsellBundles(getTypeConfig(type).contentKey)
  const bundles = [...own, ...upsell]
  const listItemIds = () => bundles.map(id => itemIdsOf(type, id))
  const before = listItemIds()
  const isLoaded = bundles.length === 0 || (await fetchContentBundles({ type }))
  // A load also succeeds if the storage refuses or lacks a bundle, but then the title's price may be outdated.
  const withTitle = listItemIds().filter(ids => ids?.includes(_id))
  return withTitle.length > 0 ? withTitle.every(ids => !before.includes(ids)) : isLoaded
}
