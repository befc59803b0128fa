// What the chosen profile has downloaded and can play without a connection. Nothing is downloaded yet.
export const isCached = (_downloadKey: string): boolean => false

// What the download of an item is filed under.
export const downloadKeyForItem = (item: { _id: string; item_id?: unknown }): string =>
  typeof item.item_id === 'string' && item.item_id ? item.item_id : item._id

// Whether one of the profile's own playlists holds something that plays without a connection.
export const hasOfflineUserPlaylistDownloads = (_profileId: string): boolean => false
