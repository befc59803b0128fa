import { findContentAdapter, getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { isLiveType } from '../../app/items/contentTypes'
import { getCollectionUnits } from '../../downloads/service/collectionUnits'
import type { ContentItem } from '../../schemas/contentItem'
import type { PlainObject } from '../../schemas/values'

/** A search's hit is shown and pressed as the catalogue has it: the service's record doesn't say what is for sale. */
export const toCatalogueItem = (hit: ContentItem): ContentItem =>
  (hasContentAdapter(hit._contentType) && getContentAdapter(hit._contentType).getFlatList().get(hit._id)) || hit

/**
 * What a player has been given, as the loaded catalogue has it by now: operators move addresses, and change what is for
 * sale. Of a title that isn't broadcast, its details know more than the catalogue.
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

type Streamed = { _id?: string; streams?: unknown }

/**
 * For a film, an episode or a song that fails: its details may know another address than the catalogue of this morning. They
 * put right what is held of the title, as all that follows in a queue has moved with it. Nothing drawn hangs on an address.
 */
export async function refreshStreamAddresses(type: string, title: ContentItem, part: Streamed): Promise<void> {
  const adapter = findContentAdapter(type)
  const details = await adapter?.fetchDetails(title._id)
  if (!details) return
  const streams = new Map([details, ...getCollectionUnits(details)].map((one: Streamed) => [one._id, one.streams]))
  const held: (Streamed | undefined)[] = [part, ...getCollectionUnits(title), adapter?.getFlatList().get(title._id)]
  for (const one of held) if (one && streams.get(one._id)) one.streams = streams.get(one._id)
}

// The last prepared record of each catalogue item. Rails load their lists again at every visit: as long as an entry says
// the same, its record stays the same too, and no tile is drawn anew.
const prepared = new WeakMap<ContentItem, { entry: string; item: ContentItem }>()

/**
 * The entries of a list as items of a type. What the viewer's loaded catalogue doesn't hold is left out, and how an
 * item may be seen, bought and played follows the catalogue alone.
 */
export function filterContentByBundle(type: string, entries: readonly PlainObject[]): ContentItem[] {
  const adapter = getContentAdapter(type)
  const catalogue = adapter.getFlatList()
  return entries.flatMap((record): ContentItem | [] => {
    const known = catalogue.get(String(record._id))
    if (!known) return []
    const entry = JSON.stringify(record)
    const last = prepared.get(known)
    if (last?.entry === entry) return last.item
    const { streams } = known
    const item = { ...adapter.prepareItem(record), ...(streams && { streams }) } as ContentItem
    prepared.set(known, { entry, item })
    return item
  })
}
