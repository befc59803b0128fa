// A title as the catalogue sells it now: what is on the screen may have been loaded days ago.
import { getTypeConfig } from '../../app/items/contentTypes'
import { fetchContentBundles } from '../../content/catalogue/loading/contentBundles'
import { entitledBundles } from '../../content/catalogue/loading/entitlement'
import type { ContentItem } from '../../schemas/contentItem'

/** Asks for the bundles of its type. False when one of them can't be read: the title may be in that. */
export async function refreshOffer({ _contentType: type }: ContentItem): Promise<boolean> {
  const { own, upsell } = entitledBundles(getTypeConfig(type).contentKey)
  return own.length + upsell.length === 0 || fetchContentBundles({ type })
}
