// Holds back changes to a playlist or profile that is missing, because another device may still restore it.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import type { AllProfiles, ProfileData } from '../../../base/schemas/profiles'
import { isDefaultPlaylistId } from '../../playlists/model'
import type { DocumentChange, PendingChange } from './changes'

/** Older changes don't wait for their target. Must be longer than the delay after which devices verify their writes. */
const MAX_WAIT_MS = 180_000

export const mayTargetReappear = ({ at }: PendingChange): boolean => serviceTimeMs() - at < MAX_WAIT_MS

export function isTargetMissing(change: DocumentChange, document: AllProfiles & ProfileData): boolean {
  if (change.kind === 'profileChanged') return !document.profiles?.some(({ id }) => id === change.id)
  if (change.kind !== 'playlist') return false
  const { op, playlistId } = change.mutation
  const isThere = isDefaultPlaylistId(playlistId) || document.playlists?.custom?.some(({ id }) => id === playlistId)
  return op !== 'create' && op !== 'delete' && !isThere
}
