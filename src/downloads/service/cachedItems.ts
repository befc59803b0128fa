// What the chosen profile has downloaded and can play without a connection. Nothing is downloaded yet.
import { useDeviceStore } from '../../app/stores/deviceStore'

export const isCached = (_downloadKey: string): boolean => false

// Whether something can't play just now, for want of a connection. Without a key nothing is known against it.
export const useIsOfflineAndNotCached = (downloadKey: string | undefined): boolean =>
  useDeviceStore(state => downloadKey !== undefined && !state.isConnectedToNetwork && !isCached(downloadKey))

// What the download of an item is filed under.
export const downloadKeyForItem = (item: { _id: string; item_id?: unknown }): string =>
  typeof item.item_id === 'string' && item.item_id ? item.item_id : item._id

// Whether one of the profile's own playlists holds something that plays without a connection.
export const hasOfflineUserPlaylistDownloads = (_profileId: string): boolean => false

type CachedSource = { sources?: { src: string }[]; src?: string }

// The copy on the device that plays in the place of an address. Nothing is downloaded yet.
export const findCachedSource = async (_downloadKey: string, _url?: string): Promise<CachedSource | undefined> =>
  undefined
