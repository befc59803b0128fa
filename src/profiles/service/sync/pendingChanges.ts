// The changes that no write has confirmed yet. They lie in the browser's storage, which is written in the caller's
// turn (a page that closes has no other) and read anew each time (another tab may share it).
import { serviceTimeMs } from '../../../app/clocks/serviceClock'
import { belongsToCurrentService, belongsToService, serviceLabel } from '../../../app/operator/serviceLabel'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { type DocumentChange, type PendingChange, supersedes } from './changes'
import { MAX_CLOCK_SKEW_MS } from './lastWriteWins'
import { type ChangeGroup, putStored, readStored, removeStored } from './storedChanges'
import { allWrittenChanges, currentWriterId } from './writtenChanges'

const membersOf = (value: unknown) => Object.entries(isPlainObject(value) ? value : {})

const INTENTS: ChangeGroup = {
  name: 'pendingProfileIntents',
  // { profile id: { intent key: intent } }
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, intents]) =>
      membersOf(intents).flatMap(([, intent]) => (isPlainObject(intent) ? { ...intent, profileId } : [])),
    ),
}

const WATCHINGS: ChangeGroup = {
  name: 'pendingWatchings',
  // { profile id: { content type: [call] } }
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, types]) =>
      membersOf(types)
        .flatMap(([, calls]) => recordsOf(calls))
        .flatMap(call => (isPlainObject(call.data) ? { ...call, kind: 'progress', profileId } : [])),
    ),
}

const OTHERS: ChangeGroup = { name: 'pendingProfileChanges' }

const GROUPS = [INTENTS, WATCHINGS, OTHERS]

const groupOf = ({ kind }: DocumentChange) =>
  kind === 'favorite' || kind === 'watchlist' || kind === 'playlist'
    ? INTENTS
    : kind === 'progress'
      ? WATCHINGS
      : OTHERS

/** Oldest first. */
export const allPendingChanges = (): PendingChange[] => readStored(...GROUPS).filter(belongsToCurrentService)

export const pendingChanges = ({ owner, profileId }: DocumentRef) =>
  allPendingChanges().filter(change => change.owner === owner && change.profileId === profileId)

let latest = 0
/** The latest position that was noted while nobody could tell an earlier one. */
let latestUnseen: PendingChange | undefined

const positionOf = (change: DocumentChange) => (change.kind === 'progress' && change.position) || 0

/** One after another, also within a moment. The fraction tells apart what two tabs do at once. */
function newTime(after = 0): number {
  const now = serviceTimeMs()
  const next = latest > now && latest < now + MAX_CLOCK_SKEW_MS ? latest + 1 : now
  latest = Math.floor(Math.max(next, after + 1)) + Math.random()
  return latest
}

/** `seen`: when anything was changed last that the new change may contradict. `isBlind`: the lists couldn't be read. */
export function saveChange(ref: DocumentRef, change: DocumentChange, seen = 0, isBlind = false): PendingChange {
  const waiting: PendingChange = { ...change, ...ref, service: serviceLabel(), writer: currentWriterId(), at: 0 }
  const replaced = allPendingChanges().filter(one => supersedes(waiting, one))
  const earlier = [...replaced, ...allWrittenChanges().filter(one => supersedes(waiting, one))]
  waiting.at = newTime(Math.max(seen, ...earlier.map(({ at }) => at)))
  // Whoever plays on from a place that was noted blindly hasn't moved, although the earlier one is known by now. To go back
  // is a move.
  const played = [...replaced, latestUnseen].find(one => one && supersedes(waiting, one))
  const goesOn = played?.knownPlace === null && positionOf(waiting) >= positionOf(played)
  if (isBlind || goesOn) {
    waiting.knownPlace = null
    latestUnseen = waiting
  }
  for (const one of replaced) removeStored(groupOf(one), [one])
  putStored(groupOf(waiting), waiting)
  return waiting
}

/** A clock that was ahead has dated them later than now, and until then nobody could change the same things. */
export function redateChanges(ref: DocumentRef): void {
  for (const change of pendingChanges(ref).filter(({ at }) => at > serviceTimeMs() + MAX_CLOCK_SKEW_MS)) {
    removeStored(groupOf(change), [change])
    putStored(groupOf(change), { ...change, at: newTime() })
  }
}

/** A change that was written, but must be applied once more. */
export const requeueChange = (change: PendingChange): void => putStored(groupOf(change), change)

export function removeChanges(isGone: (change: PendingChange) => boolean, service = serviceLabel()): void {
  for (const group of GROUPS)
    removeStored(
      group,
      readStored(group).filter(change => belongsToService(service, change) && isGone(change)),
    )
}

/** Older clients stored changes without an owner: they belong to the account that has their profile. */
export function adoptChanges(owner: string, profileIds: (string | undefined)[]): void {
  for (const group of [INTENTS, WATCHINGS])
    for (const change of readStored(group))
      if (!change.owner && profileIds.includes(change.profileId)) putStored(group, { ...change, owner })
}
