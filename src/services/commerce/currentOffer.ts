// Refreshes the price of a title before its purchase, because the catalogue may have been loaded days ago.
import { getTypeConfig } from '../../base/app/items/contentTypes'
import type { ContentItem } from '../../base/schemas/contentItem'
import { fetchContentBundles } from '../content/catalogue/loading/contentBundles'
import { bundleFileKey, containedItem } from '../content/catalogue/loading/earlierBundles'
import { entitledBundles } from '../content/catalogue/loading/entitlement'
import type { LoadedFiles } from '../content/catalogue/loading/unfinishedLoad'

/**
 * Loads the bundles of the title's type again. Returns false if a bundle that contains the title can't be read, or if one
 * can't be read and the title isn't in the others.
 */
export async function refreshOffer({ _contentType: type, _id }: ContentItem): Promise<boolean> {
  const { own, upsell } = entitledBundles(getTypeConfig(type).contentKey)
  const bundles = [...own, ...upsell]
  const loadedFiles: LoadedFiles = new Map()
  // A load also succeeds if the storage refuses a bundle, but then the title's price may be outdated.
  const isLoaded = bundles.length === 0 || (await fetchContentBundles({ type, loadedFiles }))
  const withTitle = bundles.filter(id => containedItem(type, id, _id))
  // Nothing is recorded for a load that a newer one has overtaken.
  return withTitle.length > 0 && loadedFiles.size > 0
    ? withTitle.every(id => loadedFiles.has(bundleFileKey(type, id)))
    : isLoaded
}
