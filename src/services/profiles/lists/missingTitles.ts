// A title that the catalogue lacks stays in a profile's lists for weeks. `missingOn` in the profile's data stores the
// days on which the title was missing.
import type { ProfileData } from '../../../base/schemas/profiles'

export type ListName = 'favorites' | 'watchings'

/** A title's key in `missingOn`. */
export const missingTitleKey = (list: ListName, key: string, id: string) => `${list}/${key}/${id}`

/** The key of a playlist entry in `missingOn`. */
export const missingPlaylistEntryKey = ({ type, id }: { type?: string; id?: string }) => `playlists/${type}/${id}`

export const isMissing = (document: Pick<ProfileData, 'missingOn'>, name: string): boolean =>
  document.missingOn?.[name] !== undefined
