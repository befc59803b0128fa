// Prevents unintended rewinds: a position that was saved while the stored one was unknown doesn't replace a later one.
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ProfileData } from '../../../base/schemas/profiles'
import { type DocumentChange, type PendingChange, playedUnitId } from './changes'

/** The position in seconds that the document has for what was played: a title, or a part of it such as an episode. */
export function storedPosition(document: ProfileData, change: DocumentChange): number | undefined {
  if (change.kind !== 'progress') return undefined
  const entry = findContentAdapter(change.data._contentType)?.getWatchingStatusIn(document, change.data._id)
  const unitId = playedUnitId(change)
  const units = [...(entry?.children ?? []), ...(entry?.programs ?? [])]
  const watched = unitId ? units.find(({ _id }) => _id === unitId) : entry?.progress
  return watched && Number(watched.position)
}

export const isUnintendedRewind = (change: PendingChange, document: ProfileData): boolean =>
  change.kind === 'progress' &&
  change.knownPlace === null &&
  !change.isWatching &&
  Number(storedPosition(document, change)) > (change.position ?? 0)
