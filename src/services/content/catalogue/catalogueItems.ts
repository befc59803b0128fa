import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { isLiveType } from '../../../base/app/items/contentTypes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlainObject } from '../../../base/schemas/values'
import { getCollectionUnits } from '../../downloads/collectionUnits'

/** Replaces an item by the catalogue's, if there is one. Search hits, for example, have no prices. */
export const toCatalogueItem = (hit: ContentItem): ContentItem =>
  (hasContentAdapter(hit._contentType) && getContentAdapter(hit._contentType).getFlatList().get(hit._id)) || hit

/**
 * Updates an item for playback with the stream URLs and prices of the loaded catalogue. Live items are replaced as a
 * whole.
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

/** Updates the stream URLs of a title that fails to play, and those of its units, in place. */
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

// The last prepared item for each catalogue item. It is reused for an identical list entry.
const prepared = new WeakMap<ContentItem, { entry: string; item: ContentItem }>()

/** Turns the entries of a list into items of a type, and leaves out those that the catalogue lacks. */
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
