// The changes that no write has confirmed yet. They lie in the browser's storage, which is written in the caller's
// turn (a page that closes has no other) and read anew each time (another tab may share it).
import { isOfService, isOfThisService, serviceLabel } from '../../../app/operator/serviceLabel'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { ageOf } from './ages'
import { type Change, replaces, type Waiting } from './changes'
import { type ChangeGroup, putStored, readStored, removeStored } from './storedChanges'
import { allWrittenChanges } from './writtenChanges'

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

const OTHERS: ChangeGroup = { name: 'pendingProfileChanges', unpack: recordsOf }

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

export function saveChange(ref: DocumentRef, change: Change, knownPlace?: number | null): void {
  const earlier = allWaitingChanges()
  // Later than all others, also after the clock was set back. The fraction tells apart what two tabs do at once.
  const before = Math.max(latest, ...[earlier, allWrittenChanges()].map(changes => changes.at(-1)?.at ?? 0))
  latest = Math.max(Date.now(), Math.floor(before) + 1) + Math.random()
  // Its age counts from here.
  ageOf(latest)
  const waiting = { ...change, ...ref, service: serviceLabel(), at: latest, knownPlace }
  const group = groupOf(change)
  const replaced = earlier.filter(one => replaces(waiting, one))
  const played = replaced[0] ?? (latestBlind && replaces(waiting, latestBlind) ? latestBlind : undefined)
  // Whoever plays on from a place that was noted blindly hasn't moved, although the earlier one is known by now. To go
  // back is a move.
  const isMove = played?.knownPlace === null && positionOf(waiting) < positionOf(played)
  if (played && !isMove) waiting.knownPlace = played.knownPlace
  if (waiting.knownPlace === null) latestBlind = waiting
  removeStored(group, replaced)
  putStored(group, waiting)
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
