// What the catalogue lacks is hidden, and deleted only after weeks: it may be back in a minute. The profile's data say on
// which days each title was missing, and forget it when the title is there again.
import type { ProfileData } from '../../../schemas/profiles'

export type ListName = 'favorites' | 'watchings'

/** How a title of a list is called in `missingOn`. */
export const missingTitleKey = (list: ListName, key: string, id: string) => `${list}/${key}/${id}`

/** A playlist also plays what only has details, so its titles are missing for themselves. */
export const missingPlaylistEntryKey = ({ type, id }: { type?: string; id?: string }) => `playlists/${type}/${id}`

export const isMissing = (document: Pick<ProfileData, 'missingOn'>, name: string): boolean =>
  document.missingOn?.[name] !== undefined
