// Converts the current profile's downloads into content items.
import { createAgeRatingFilter } from '../../base/app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import type { ContentItem } from '../../base/schemas/contentItem'
import { downloadKeyForItem, isCached } from './cachedItems'
import { type DownloadTask, profileDownloads } from './registry'
import { loadStoredItem } from './storedItems'

/** With a connection, the catalogue's item has priority: the stored metadata may be outdated. */
async function itemOf(id: string, type: string, connected: boolean): Promise<ContentItem | undefined> {
  const adapter = getContentAdapter(type)
  const known = connected ? adapter.getFlatList().get(id) : undefined
  if (known) return known
  const stored = await loadStoredItem(id)
  return stored && adapter.prepareItem(stored)
}

export async function formatDownloadsByContentType(
  tasks: readonly DownloadTask[],
  contentType: string,
  connected = true,
): Promise<ContentItem[]> {
  if (!hasContentAdapter(contentType)) return []
  const { type } = getContentAdapter(contentType)
  const shown = tasks.filter(task => task.type === type && (connected || !task.parentId || task.status === 'done'))
  const parents = new Set(shown.flatMap(({ parentId }) => parentId ?? []))
  const single = shown.flatMap(({ id, parentId }) => (parentId ? [] : id))
  const items = await Promise.all([...parents, ...single].map(id => itemOf(id, type, connected)))
  return items.flatMap(item => item ?? []).filter(createAgeRatingFilter())
}

/** The operator's playlists, reduced to the units that have been downloaded. */
export async function formatPlaylistDownloads(connected: boolean): Promise<ContentItem[]> {
  const playlists = await formatDownloadsByContentType(profileDownloads(), 'Playlists', connected)
  return playlists.map(playlist => {
    const { items = [] } = playlist as { items?: { _id: string; item_id?: string }[] }
    return { ...playlist, items: items.filter(one => isCached(downloadKeyForItem(one))) } as ContentItem
  })
}
