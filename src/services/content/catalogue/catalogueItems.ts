import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { isLiveType } from '../../../base/app/items/contentTypes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlainObject } from '../../../base/schemas/values'
import { getCollectionUnits } from '../../downloads/collectionUnits'

/** Replaces a search hit by its catalogue item, if there is one: hits don't say what is for sale. */
export const toCatalogueItem = (hit: ContentItem): ContentItem =>
  (hasContentAdapter(hit._contentType) && getContentAdapter(hit._contentType).getFlatList().get(hit._id)) || hit

/**
 * Updates an item that a player holds with the stream URLs and prices of the loaded catalogue, which may have changed
 * since. Only live items are replaced as a whole: for others, the item's details hold more than the catalogue.
 */
export function refreshFromCatalogue(type: string, item: ContentItem): ContentItem {
  const adapter = findContentAdapter(type)
  const known = adapter?.getFlatList().get(item._id)
  if (!adapter || !known || known === item) return item
  if (isLiveType(adapter.type)) return known
  const { upsell, parental, payperview, security = item.security } = known
  const streams = { ...item.streams, ...known.streams }
  return { ...item, upsell, parental, payperview, security, streams } as ContentItem
}

type WithStreams = { _id?: string; streams?: unknown }

/**
 * Updates the stream URLs of a film, an episode or a song that fails to play, from its current details file. All units
 * of the title are changed in place: the URLs of the next ones in the queue are outdated too, and nothing rendered
 * depends on them.
 */
export async function refreshStreamAddresses(type: string, title: ContentItem, unit: WithStreams): Promise<void> {
  const adapter = findContentAdapter(type)
  const details = await adapter?.fetchDetails(title._id)
  if (!details) return
  const streams = new Map([details, ...getCollectionUnits(details)].map((one: WithStreams) => [one._id, one.streams]))
  const targets: (WithStreams | undefined)[] = [
    unit,
    ...getCollectionUnits(title),
    adapter?.getFlatList().get(title._id),
  ]
  for (const one of targets) if (one && streams.get(one._id)) one.streams = streams.get(one._id)
}

// The last prepared item for each catalogue item. Rails load their lists again at every visit: an unchanged entry gets
// the same object as before, so that its tile doesn't re-render.
const prepared = new WeakMap<ContentItem, { entry: string; item: ContentItem }>()

/**
 * Turns the entries of a list into items of a type. Entries that the loaded catalogue lacks are left out, and the
 * catalogue's locks, prices and streams take precedence over those in the list.
 */
export function filterContentByBundle(type: string, entries: readonly PlainObject[]): ContentItem[] {
  const adapter = getContentAdapter(type)
  const catalogue = adapter.getFlatList()
  return entries.flatMap((record): ContentItem | [] => {
    const catalogueItem = catalogue.get(String(record._id))
    if (!catalogueItem) return []
    const entry = JSON.stringify(record)
    const last = prepared.get(catalogueItem)
    if (last?.entry === entry) return last.item
    const { streams } = catalogueItem
    const item = { ...adapter.prepareItem(record), ...(streams && { streams }) } as ContentItem
    prepared.set(catalogueItem, { entry, item })
    return item
  })
}
