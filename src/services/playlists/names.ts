import type { UserPlaylists } from '../../base/schemas/userPlaylists'
import { customPlaylistsOfKind, MAX_CUSTOM_PLAYLISTS_PER_KIND, type PlaylistKind } from './model'

const MAX_PLAYLIST_NAME_LENGTH = 50

export type PlaylistNameError = 'invalid_name' | 'duplicate_name' | 'limit_reached'

const normalize = (name = '') => name.trim().toLowerCase()

type NameCheck = { name: string; kind: PlaylistKind; defaultName: string; renamedId?: string }

/** Returns undefined if the playlist can be created or renamed. */
export function validatePlaylistName(
  playlists: UserPlaylists | undefined,
  { name, kind, defaultName, renamedId }: NameCheck,
): PlaylistNameError | undefined {
  const { length } = name.trim()
  if (length === 0 || length > MAX_PLAYLIST_NAME_LENGTH) return 'invalid_name'
  const ofKind = customPlaylistsOfKind(playlists, kind)
  const others = ofKind.filter(({ id }) => id !== renamedId).map(one => normalize(one.name))
  if ([normalize(defaultName), ...others].includes(normalize(name))) return 'duplicate_name'
  return renamedId === undefined && ofKind.length >= MAX_CUSTOM_PLAYLISTS_PER_KIND ? 'limit_reached' : undefined
}
