import { getPlaylistCoverImages } from '../../../services/playlists/hydration'
import type { PlaylistKind } from '../../../services/playlists/model'
import type { ResolvedPlaylist } from '../../../services/playlists/playlists'

const STACK_LIMIT = 3

/** The playlists of one kind, default playlist first. */
export function assemblePlaylistGridData(
  playlists: readonly ResolvedPlaylist[],
  kind: PlaylistKind,
  allowedIds?: readonly string[],
): ResolvedPlaylist[] {
  const shown = playlists.filter(one => one.kind === kind && (!allowedIds || allowedIds.includes(one.id)))
  return [...shown.filter(one => one.isDefault), ...shown.filter(one => !one.isDefault)]
}

/** The largest number of covers in a stack, at least 1. */
export const maxStackLayers = (playlists: readonly ResolvedPlaylist[], canStack: boolean): number =>
  Math.max(1, ...(canStack ? playlists.map(one => getPlaylistCoverImages(one, STACK_LIMIT).length) : []))
