// Titles that the catalogue lacks are deleted from a profile's lists only after weeks, because they may return.
// `missingOn` in the profile's data stores the days on which they were missing.
import type { ProfileData } from '../../../base/schemas/profiles'

export type ListName = 'favorites' | 'watchings'

/** A title's key in `missingOn`. */
export const missingTitleKey = (list: ListName, key: string, id: string) => `${list}/${key}/${id}`

/**
 * Playlist entries have keys of their own: in a playlist, a title that the catalogue lacks stays available if its
 * details can be loaded.
 */
export const missingPlaylistEntryKey = ({ type, id }: { type?: string; id?: string }) => `playlists/${type}/${id}`

export const isMissing = (document: Pick<ProfileData, 'missingOn'>, name: string): boolean =>
  document.missingOn?.[name] !== undefined
