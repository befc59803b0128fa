// Whether the playlist or profile that a change is about is missing. That may be so for a minute, because a late write
// has undone its creation as well. The device that had created it brings it back, but knows nothing of the change: that
// waits until then. What nobody brings back was deleted.
import { serviceTimeMs } from '../../../app/clocks/serviceClock'
import { isDefaultPlaylistId } from '../../../playlists/service/playlistModel'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import type { DocumentChange, PendingChange } from './changes'

/** By then, every device that is on has looked after what it had written. */
const LONGEST_WAIT_MS = 180_000

export const mayTargetReappear = ({ at }: PendingChange): boolean => serviceTimeMs() - at < LONGEST_WAIT_MS

export function isTargetMissing(change: DocumentChange, document: AllProfiles & ProfileData): boolean {
  if (change.kind === 'profileChanged') return !document.profiles?.some(({ id }) => id === change.id)
  if (change.kind !== 'playlist') return false
  const { op, playlistId } = change.mutation
  const isThere = isDefaultPlaylistId(playlistId) || document.playlists?.custom?.some(({ id }) => id === playlistId)
  return op !== 'create' && op !== 'delete' && !isThere
}
