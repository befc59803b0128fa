// Who hasn't seen how far a title was watched hasn't gone back in it.
import { findContentAdapter } from '../../../app/items/contentAdapters'
import type { ProfileData } from '../../../schemas/profiles'
import { type DocumentChange, type PendingChange, playedPartId } from './changes'

/** Where the document has what the change is about, in seconds. */
export function storedPosition(document: ProfileData, change: DocumentChange): number | undefined {
  if (change.kind !== 'progress') return undefined
  const entry = findContentAdapter(change.data._contentType)?.getWatchingStatusIn(document, change.data._id)
  const part = playedPartId(change)
  const parts = [...(entry?.children ?? []), ...(entry?.programs ?? [])]
  const watched = part ? parts.find(({ _id }) => _id === part) : entry?.progress
  return watched && Number(watched.position)
}

export const isUnseenRewind = (change: PendingChange, document: ProfileData): boolean =>
  change.kind === 'progress' &&
  change.knownPlace === null &&
  !change.isWatching &&
  Number(storedPosition(document, change)) > (change.position ?? 0)
