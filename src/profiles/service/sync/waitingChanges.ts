// The changes that no write has confirmed yet. They lie in the browser's storage, which is written in the caller's
// turn (a page that closes has no other) and read anew each time (another tab may share it).
import { serviceTime } from '../../../app/clocks/serviceClock'
import { isOfService, isOfThisService, serviceLabel } from '../../../app/operator/serviceLabel'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { type Change, replaces, type Waiting } from './changes'
import { CLOCKS_DIFFER_MS } from './lastChanges'
import { type ChangeGroup, putStored, readStored, removeStored } from './storedChanges'
import { allWrittenChanges, ownWriter } from './writtenChanges'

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

const groupOf = ({ kind }: Change) =>
  kind === 'favorite' || kind === 'watchlist' || kind === 'playlist'
    ? INTENTS
    : kind === 'progress'
      ? WATCHINGS
      : OTHERS

/** Oldest first. */
export const allWaitingChanges = (): Waiting[] => readStored(...GROUPS).filter(isOfThisService)

export const waitingChanges = ({ owner, profileId }: DocumentRef) =>
  allWaitingChanges().filter(change => change.owner === owner && change.profileId === profileId)

let latest = 0
/** The latest position that was noted while nobody could tell an earlier one. */
let latestBlind: Waiting | undefined

const positionOf = (change: Change) => (change.kind === 'progress' && change.position) || 0

/** One after another, also within a moment. The fraction tells apart what two tabs do at once. */
function newTime(after = 0): number {
  const now = serviceTime()
  const next = latest > now && latest < now + CLOCKS_DIFFER_MS ? latest + 1 : now
  latest = Math.floor(Math.max(next, after + 1)) + Math.random()
  return latest
}

/** `seen`: when anything was changed last that the new change may contradict. `isBlind`: the lists couldn't be read. */
export function saveChange(ref: DocumentRef, change: Change, seen = 0, isBlind = false): Waiting {
  const waiting: Waiting = { ...change, ...ref, service: serviceLabel(), writer: ownWriter(), at: 0 }
  const replaced = allWaitingChanges().filter(one => replaces(waiting, one))
  const earlier = [...replaced, ...allWrittenChanges().filter(one => replaces(waiting, one))]
  waiting.at = newTime(Math.max(seen, ...earlier.map(({ at }) => at)))
  // Whoever plays on from a place that was noted blindly hasn't moved, although the earlier one is known by now. To go back
  // is a move.
  const played = [...replaced, latestBlind].find(one => one && replaces(waiting, one))
  const goesOn = played?.knownPlace === null && positionOf(waiting) >= positionOf(played)
  if (isBlind || goesOn) {
    waiting.knownPlace = null
    latestBlind = waiting
  }
  for (const one of replaced) removeStored(groupOf(one), [one])
  putStored(groupOf(waiting), waiting)
  return waiting
}

/** A clock that was ahead has dated them later than now, and until then nobody could change the same things. */
export function redateChanges(ref: DocumentRef): void {
  for (const change of waitingChanges(ref).filter(({ at }) => at > serviceTime() + CLOCKS_DIFFER_MS)) {
    removeStored(groupOf(change), [change])
    putStored(groupOf(change), { ...change, at: newTime() })
  }
}

/** A change that was written, but must be applied once more. */
export const keepWaiting = (change: Waiting): void => putStored(groupOf(change), change)

export function removeChanges(isGone: (change: Waiting) => boolean, service = serviceLabel()): void {
  for (const group of GROUPS)
    removeStored(
      group,
      readStored(group).filter(change => isOfService(service, change) && isGone(change)),
    )
}

/** Older clients stored changes without an owner: they belong to the account that has their profile. */
export function adoptChanges(owner: string, profileIds: (string | undefined)[]): void {
  for (const group of [INTENTS, WATCHINGS])
    for (const change of readStored(group))
      if (!change.owner && profileIds.includes(change.profileId)) putStored(group, { ...change, owner })
}
