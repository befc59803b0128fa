// The current profile's downloads that can be played offline.
import { deviceStore, useDeviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import type { UserPlaylistEntry } from '../../base/schemas/userPlaylists'
import type { StreamSource } from '../player/engine/streamSource'
import { findProfileDownload, profileDownloads, registryStore } from './registry'

/**
 * The id under which an item's download is stored. In an operator's playlist, `item_id` is the id of the song or
 * episode.
 */
export const downloadKeyForItem = (item: { _id?: string; item_id?: unknown }): string =>
  typeof item.item_id === 'string' && item.item_id ? item.item_id : (item._id ?? '')

export const isCached = (downloadKey: string): boolean => findProfileDownload(downloadKey)?.status === 'done'

export const isOfflineAndNotCached = (downloadKey: string): boolean =>
  !deviceStore.getState().isConnectedToNetwork && !isCached(downloadKey)

export function useIsOfflineAndNotCached(downloadKey: string | undefined): boolean {
  const isOffline = useDeviceStore(state => !state.isConnectedToNetwork)
  return registryStore(() => isOffline && downloadKey !== undefined && !isCached(downloadKey))
}

/** The downloaded copy of a title. */
export function offlineStreamOf(downloadKey: string): Pick<StreamSource, 'url' | 'type' | 'external'> | undefined {
  const task = findProfileDownload(downloadKey)
  if (task?.status !== 'done' || !task.copy) return undefined
  const { address, type, external } = task.copy
  const url = address.startsWith('offline:') ? address : offlineFiles.addressOf(address)
  return url ? { url, type, external } : undefined
}

type CachedSource = { sources?: { src: string; type?: string }[]; src?: string }

export async function findCachedSource(downloadKey: string, _url?: string): Promise<CachedSource | undefined> {
  await offlineFiles.load().catch(() => {})
  const copy = offlineStreamOf(downloadKey)
  return copy && { sources: [{ src: copy.url, type: copy.type }] }
}

type PlaylistEntry = Pick<UserPlaylistEntry, 'id' | 'subId' | 'excluded'>

export const belongsToPlaylistEntry = (
  { id, subId, excluded }: PlaylistEntry,
  task: { id: string; parentId?: string },
): boolean => (subId ? task.id === subId : (task.id === id || task.parentId === id) && !excluded?.includes(task.id))

/** Returns ids of viewers' playlists, not of the operator's. */
export function getOfflineDownloadedPlaylistIds(profileId: string): string[] {
  const playable = profileDownloads(profileId).filter(({ status }) => status === 'done')
  const { selectedProfileId, profileStripped } = profileStore.getState()
  if (playable.length === 0 || profileId !== selectedProfileId) return []
  const { custom = [], default: defaultLists } = profileStripped?.playlists ?? {}
  const lists = [
    ...custom,
    ...(['video', 'audio'] as const).flatMap(kind => {
      const list = defaultLists?.[kind]
      return list ? [{ id: `default:${kind}`, items: list.items }] : []
    }),
  ]
  const plays = (entry: PlaylistEntry) => playable.some(task => belongsToPlaylistEntry(entry, task))
  return lists.flatMap(({ id, items = [] }) => (id && items.some(plays) ? id : []))
}

export const hasOfflineUserPlaylistDownloads = (profileId: string): boolean =>
  getOfflineDownloadedPlaylistIds(profileId).length > 0
