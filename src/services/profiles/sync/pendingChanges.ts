// Changes that wait to be written. They are stored synchronously, because the application may be closing.
import { deviceTimeMs } from '../../../base/app/clocks/deviceClock'
import { isServiceTimeKnown, serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { belongsToCurrentService, belongsToService, serviceSlug } from '../../../base/app/operator/serviceSlug'
import { isPlainObject, recordsOf } from '../../../base/schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { type DocumentChange, isSameDocument, type PendingChange, supersedes } from './changes'
import { MAX_CLOCK_SKEW_MS } from './lastWriteWins'
import { type ChangeGroup, readStoredChanges, removeStoredChanges, storeChange } from './storedChanges'
import { allWrittenChanges, currentWriterId, forgetWrittenChanges } from './writtenChanges'

const membersOf = (value: unknown) => Object.entries(isPlainObject(value) ? value : {})

const LIST_CHANGES: ChangeGroup = {
  name: 'pendingProfileIntents',
  // Legacy format: { profile id: { key: change } }
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, changes]) =>
      membersOf(changes).flatMap(([, change]) => (isPlainObject(change) ? { ...change, profileId } : [])),
    ),
}

const PROGRESS_CHANGES: ChangeGroup = {
  name: 'pendingWatchings',
  // Legacy format: { profile id: { content type: [change] } }
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, types]) =>
      membersOf(types)
        .flatMap(([, changes]) => recordsOf(changes))
        .flatMap(change => (isPlainObject(change.data) ? { ...change, kind: 'progress', profileId } : [])),
    ),
}

const OTHER_CHANGES: ChangeGroup = { name: 'pendingProfileChanges' }

const GROUPS = [LIST_CHANGES, PROGRESS_CHANGES, OTHER_CHANGES]

const groupOf = ({ kind }: DocumentChange) =>
  kind === 'favorite' || kind === 'watchlist' || kind === 'playlist'
    ? LIST_CHANGES
    : kind === 'progress'
      ? PROGRESS_CHANGES
      : OTHER_CHANGES

/** The pending changes of the current service, oldest first. */
export const allPendingChanges = (): PendingChange[] => readStoredChanges(...GROUPS).filter(belongsToCurrentService)

export const pendingChanges = ({ owner, profileId }: DocumentRef) =>
  allPendingChanges().filter(change => change.owner === owner && change.profileId === profileId)

let lastTime = 0
/** The last saved playback position that must not replace a stored one further into its title. */
let lastUncheckedPosition: PendingChange | undefined

const positionOf = (change: DocumentChange) => (change.kind === 'progress' && change.position) || 0

/** In whole seconds, because the two clocks aren't read at the same moment. */
const clockLead = () => Math.round((deviceTimeMs() - serviceTimeMs()) / 1000)

/**
 * A new time for a change, later than `after`. The random fraction distinguishes changes that two tabs make in the same
 * millisecond.
 */
function newTime(after = 0): number {
  const now = serviceTimeMs()
  const next = lastTime > now && lastTime < now + MAX_CLOCK_SKEW_MS ? lastTime + 1 : now
  lastTime = Math.floor(Math.max(next, after + 1)) + Math.random()
  return lastTime
}

/** The time of the latest of these changes that `change` supersedes. */
const supersededTime = (change: PendingChange, changes: PendingChange[]): number =>
  Math.max(0, ...changes.filter(one => supersedes(change, one)).map(({ at }) => at))

/**
 * Stores a change on the device in place of those that it supersedes. The change gets a later time than
 * `lastShownTime`, which is that of the latest conflicting change in the document that the viewer sees.
 */
export function savePendingChange(
  ref: DocumentRef,
  change: DocumentChange,
  lastShownTime = 0,
  isPositionUnknown = false,
): PendingChange {
  const pending: PendingChange = { ...change, ...ref, service: serviceSlug(), writer: currentWriterId(), at: 0 }
  const waiting = allPendingChanges()
  const replaced = waiting.filter(one => supersedes(pending, one))
  const stored = [...waiting, ...allWrittenChanges()]
  const after = Math.max(lastShownTime, supersededTime(pending, stored))
  // Repeated until the time is unique, because it is also the change's id, and another tab may have used it.
  do pending.at = newTime(after)
  while (stored.some(({ at }) => at === pending.at))
  if (!isServiceTimeKnown()) pending.clockLead = clockLead()
  // A position that was saved while the stored one was unknown must not rewind the title (see `unintendedRewinds`). The
  // same applies to the positions after it, unless the viewer goes back.
  const previousPosition = [...replaced, lastUncheckedPosition].find(one => one && supersedes(pending, one))
  const isContinued = previousPosition?.knownPlace === null && positionOf(pending) >= positionOf(previousPosition)
  if (isPositionUnknown || isContinued) {
    pending.knownPlace = null
    lastUncheckedPosition = pending
  }
  for (const one of replaced) removeStoredChanges(groupOf(one), [one])
  storeChange(groupOf(pending), pending)
  return pending
}

/** Corrects the times of changes that a wrong clock has dated. */
export function correctTimes(): void {
  const isInFuture = (at: number) => at > serviceTimeMs() + MAX_CLOCK_SKEW_MS
  forgetWrittenChanges(({ at }) => isInFuture(at))
  const lead = clockLead()
  for (const change of allPendingChanges()) {
    // The device's clock may have been set since the change, so only times in the future are set back.
    const at = change.at + 1000 * Math.max(0, (change.clockLead ?? lead) - lead)
    const isCorrectable = change.clockLead !== undefined && isServiceTimeKnown()
    if (!isCorrectable && !isInFuture(at)) continue
    removeStoredChanges(groupOf(change), [change])
    const correctedAt = isInFuture(at) ? newTime(supersededTime(change, allWrittenChanges())) : at
    storeChange(groupOf(change), { ...change, at: correctedAt, clockLead: undefined })
  }
}

export const requeueChange = (change: PendingChange): void => storeChange(groupOf(change), change)

/**
 * Moves the changes of one profile's data to another profile. Does nothing if the first profile is being deleted,
 * because its deletion would move too.
 */
export function moveChanges(from: DocumentRef, to: DocumentRef): void {
  const isMoved = (change: PendingChange) => isSameDocument(change, from)
  const changes = [...allWrittenChanges(), ...allPendingChanges()].filter(isMoved)
  if (changes.some(({ kind }) => kind === 'erase')) return
  removePendingChanges(isMoved)
  forgetWrittenChanges(isMoved)
  // These changes were made without knowing the other profile's playback positions, so they must not rewind its titles.
  for (const change of changes) requeueChange({ ...change, ...to, knownPlace: null })
}

export function removePendingChanges(isGone: (change: PendingChange) => boolean, service = serviceSlug()): void {
  for (const group of GROUPS)
    removeStoredChanges(
      group,
      readStoredChanges(group).filter(change => belongsToService(service, change) && isGone(change)),
    )
}

/** Assigns the changes that older clients stored without an owner to the account that has their profile. */
export function assignOwnerToLegacyChanges(owner: string, profileIds: (string | undefined)[]): void {
  for (const group of [LIST_CHANGES, PROGRESS_CHANGES])
    for (const change of readStoredChanges(group))
      if (!change.owner && profileIds.includes(change.profileId)) storeChange(group, { ...change, owner })
}
