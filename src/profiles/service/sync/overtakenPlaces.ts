// Whether another device has gone on watching since a position was noted here. A position may wait for days on a device
// that was switched off or had no network, and would take the viewer back.
import { findContentAdapter } from '../../../app/items/contentAdapters'
import type { ProfileData } from '../../../schemas/profiles'
import { type Change, partOf, replaces, type Waiting } from './changes'
import { allWrittenChanges, isWrittenElsewhereSince } from './writtenChanges'

/** Where the document has what the change is about, in seconds. */
export function placeIn(document: ProfileData, change: Change): number | undefined {
  if (change.kind !== 'progress') return undefined
  const entry = findContentAdapter(change.data._contentType)?.getWatchingStatusIn(document, change.data._id)
  const part = partOf(change)
  const parts = [...(entry?.children ?? []), ...(entry?.programs ?? [])]
  const watched = part ? parts.find(({ _id }) => _id === part) : entry?.progress
  return watched && Number(watched.position)
}

export function isOvertaken(change: Waiting & { write?: number }, document: ProfileData): boolean {
  const place = placeIn(document, change)
  if (change.kind !== 'progress' || place === undefined) return false
  const { position = 0, knownPlace, write } = change
  if (knownPlace === null && !change.isWatching && place > position) return true
  if (!isWrittenElsewhereSince(change, document)) return false
  // What was written from here may still be undone, and stays protected.
  if (place === position) return write === undefined
  // A place that was known already, or sent from here, is no news: the viewer went back from there.
  const isSent = (one: Waiting) => one.kind === 'progress' && one.position === place && replaces(change, one)
  return place > position && place !== knownPlace && !allWrittenChanges().some(isSent)
}
