// Refreshes the price of a title before its purchase, because the catalogue may have been loaded days ago.
import { getTypeConfig } from '../../app/items/contentTypes'
import { fetchContentBundles } from '../../content/catalogue/loading/contentBundles'
import { entitledBundles } from '../../content/catalogue/loading/entitlement'
import type { ContentItem } from '../../schemas/contentItem'

/**
 * Loads the bundles of the title's type again. Returns false if one of them can't be read, as it may contain the title.
 */
export async function refreshOffer({ _contentType: type }: ContentItem): Promise<boolean> {
  const { own, upsell } = entitledBundles(getTypeConfig(type).contentKey)
  return own.length + upsell.length === 0 || fetchContentBundles({ type })
}
