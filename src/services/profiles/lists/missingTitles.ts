// Titles of a profile's lists that the catalogue lacks are hidden, and deleted only after weeks, because they may
// return. `missingOn` in the profile's data stores the days on which each was missing.
import type { ProfileData } from '../../../base/schemas/profiles'

export type ListName = 'favorites' | 'watchings'

/** A title's key in `missingOn`. */
export const missingTitleKey = (list: ListName, key: string, id: string) => `${list}/${key}/${id}`

/**
 * Playlist entries have keys of their own: unlike the entries of other lists, a title that the catalogue no longer
 * lists stays available there as long as its details can be loaded.
 */
export const missingPlaylistEntryKey = ({ type, id }: { type?: string; id?: string }) => `playlists/${type}/${id}`

export const isMissing = (document: Pick<ProfileData, 'missingOn'>, name: string): boolean =>
  document.missingOn?.[name] !== undefined
