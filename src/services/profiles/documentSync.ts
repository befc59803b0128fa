// Synchronises a viewer's documents with the storage. Changes are stored on the device before they are written.

import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { backoffDelay } from '../../base/app/clocks/jitter'
import { isServiceTimeKnown, serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { serviceSlug } from '../../base/app/operator/serviceSlug'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { AllProfiles, Profile } from '../../base/schemas/profiles'
import { documentFile, profileFile } from './documents/fileNames'
import { mayCreateDocument, wasDocumentRead } from './documents/knownDocuments'
import { type DocumentRef, removeLocalCopy } from './documents/localCopies'
import { isLegacyProfileList, readProfileData } from './documents/storedDocuments'
import { isPossibleTombstone, profileTombstone } from './newProfile'
import { getOwner } from './owner'
import { getProfiles } from './profileDocuments'
import { deleteFile } from './storage/objectStorage'
import { createFreshnessCheck, MAX_READ_TO_WRITE_MS } from './storage/signedRequest'
import { type DocumentChange, isSameDocument, type PendingChange, type ProfileChange } from './sync/changes'
import { CONCURRENCY_WINDOW_MS, lastChangeTime, wasUsedAfterDeletion } from './sync/lastWriteWins'
import { isTargetMissing, mayTargetReappear } from './sync/missingTargets'
import { broadcastChange } from './sync/otherTabs'
import {
  allPendingChanges,
  assignOwnerToLegacyChanges,
  correctTimes,
  moveChanges,
  pendingChanges,
  removePendingChanges,
  requeueChange,
  savePendingChange,
} from './sync/pendingChanges'
import {
  accountDocument,
  getSyncedDocument,
  type SyncedDocument,
  saveLocalCopyIfSignedIn,
  withChange,
  withPendingChanges,
} from './sync/syncedDocuments'
import { storedPosition } from './sync/unintendedRewinds'
import {
  allWrittenChanges,
  changesToReapply,
  forgetWrittenChanges,
  markSafeChanges,
  needsVerification,
  trackWrittenChanges,
} from './sync/writtenChanges'

const SYNC_DEBOUNCE_MS = 500
/** Also delays the verification of successful writes. */
const RETRY_DELAY_MS = 60_000
const MAX_RETRY_DELAY_MS = 300_000
const POSITION_WRITE_INTERVAL_MS = 450_000
/** After this time without a new position, the last one is written. */
const PLAYBACK_IDLE_MS = 15_000

type Timer = ReturnType<typeof setTimeout>

/** The queue of one document, whose synchronisations run one after another. */
type WriteQueue = {
  tail: Promise<unknown>
  /** The synchronisation that hasn't started yet, shared by its callers. */
  next?: Promise<boolean>
  debounceTimer?: Timer
  positionTimer?: Timer
  /** Measured by `elapsedTimeMs`. */
  lastReadAt: number
  failures: number
}

const writeQueues = new Map<string, WriteQueue>()
let drainTimer: Timer | undefined

function writeQueueOf({ owner, profileId }: DocumentRef): WriteQueue {
  const key = JSON.stringify([owner, profileId])
  const queue = writeQueues.get(key) ?? { tail: Promise.resolve(), lastReadAt: -Infinity, failures: 0 }
  writeQueues.set(key, queue)
  return queue
}

/** Resolves with false if the synchronisation has failed or happens later. */
export async function submitChange(ref: DocumentRef, change: DocumentChange): Promise<boolean> {
  applyOptimistically(ref, change)
  const queue = writeQueueOf(ref)
  const untilPositionWrite = queue.lastReadAt + POSITION_WRITE_INTERVAL_MS - elapsedTimeMs()
  if (!isPlaybackPosition(change) || untilPositionWrite <= 0) return flushNow(ref)
  clearTimeout(queue.positionTimer)
  queue.positionTimer = setTimeout(flushNow, Math.min(untilPositionWrite, PLAYBACK_IDLE_MS), ref)
  return false
}

function applyOptimistically(ref: DocumentRef, change: DocumentChange): PendingChange {
  const document = getSyncedDocument(ref)
  const shown = document.shown()
  const isPositionUnknown =
    change.kind === 'progress' &&
    !wasDocumentRead(ref.owner, documentFile(ref.profileId)) &&
    (!shown || storedPosition(shown, change) === undefined)
  const pending = savePendingChange(ref, change, shown && lastChangeTime(shown, change), isPositionUnknown)
  if (shown) document.show(withPendingChanges(document, shown, [pending]))
  if (ref.profileId) broadcastChange(ref, pending)
  return pending
}

function currentProfileRef(): DocumentRef | undefined {
  const profileId = profileStore.getState().profileStripped?.id
  return profileId && getOwner() ? { owner: getOwner(), profileId } : undefined
}

export async function submitProfileChange(change: ProfileChange): Promise<void> {
  const ref = currentProfileRef()
  if (ref) await submitChange(ref, change)
}

/** Playback positions are written less often than other changes. */
const isPlaybackPosition = (change: DocumentChange) => change.kind === 'progress' && !change.isWatching

/** Writes a delayed playback position at once. */
export async function flushPlaybackPosition(): Promise<void> {
  const ref = currentProfileRef()
  if (ref && writeQueueOf(ref).positionTimer) await flushNow(ref)
}

/** Returns false if no profile is selected. */
export function submitProfileChangeDebounced(change: ProfileChange): boolean {
  const ref = currentProfileRef()
  if (!ref) return false
  applyOptimistically(ref, change)
  const queue = writeQueueOf(ref)
  clearTimeout(queue.debounceTimer)
  queue.debounceTimer = setTimeout(flushNow, SYNC_DEBOUNCE_MS, ref)
  return true
}

function flushNow(ref: DocumentRef): Promise<boolean> {
  const queue = writeQueueOf(ref)
  clearTimeout(queue.debounceTimer)
  clearTimeout(queue.positionTimer)
  queue.positionTimer = undefined
  queue.next ??= queue.tail.then(async () => {
    queue.next = undefined
    const outcome = await synchronize(ref)
    const isDone = isStored(outcome)
    // Without a connection, or for a profile that the account's list lacks, an unsuccessful attempt doesn't count as a
    // failure.
    const isSent = deviceStore.getState().isConnectedToNetwork && !isUnlisted(ref)
    queue.failures = isDone || !isSent ? 0 : queue.failures + 1
    if (outcome !== 'stored' || needsVerification(ref)) scheduleDrain(queue.failures)
    return isDone
  })
  queue.tail = queue.next
  return queue.next
}

function scheduleDrain(failures = 0) {
  const delays = { first: RETRY_DELAY_MS, longest: MAX_RETRY_DELAY_MS }
  const delay = failures > 1 ? backoffDelay(failures - 1, delays) : RETRY_DELAY_MS
  drainTimer ??= setTimeout(drainPendingProfileIntents, delay, true)
}

type Outcome = 'stored' | 'stored in part' | 'not read' | 'not written'

const succeeds = (request: Promise<void>) =>
  request.then(
    () => true,
    () => false,
  )

const isStored = (outcome: Outcome) => outcome === 'stored' || outcome === 'stored in part'

/**
 * Returns a function that tells whether a document read now may still be written. The service's time may be corrected
 * meanwhile, so it is checked too.
 */
function createRecencyCheck(): () => boolean {
  const isRecent = createFreshnessCheck()
  const readAt = serviceTimeMs()
  return () => isRecent() && Math.abs(serviceTimeMs() - readAt) <= MAX_READ_TO_WRITE_MS
}

/** A failed synchronisation is retried at once if `isRecent` returns false, for example after a sleep. */
async function synchronize(ref: DocumentRef): Promise<Outcome> {
  const isRecent = createRecencyCheck()
  const outcome = await reconcileAndPersist(ref).catch(() => 'not read' as const)
  return isStored(outcome) || isRecent() ? outcome : synchronize(ref)
}

async function reconcileAndPersist(ref: DocumentRef): Promise<Outcome> {
  const pendingBefore = pendingChanges(ref)
  if (pendingBefore.length === 0 && !needsVerification(ref)) return 'stored'
  if (!deviceStore.getState().isConnectedToNetwork) return 'not read'
  const deletion = pendingBefore.find(({ kind }) => kind === 'erase')
  if (deletion) return erase(deletion)
  if (isUnlisted(ref)) return 'not read'
  // If the deletion of a profile is old, the profile's document is synchronised first: it shows whether another device
  // has used the profile since.
  for (const { id, at } of pendingBefore.filter(isProfileDeletion))
    if (isOld(at) && !(await flushNow({ owner: ref.owner, profileId: id }))) return 'not read'

  const document = getSyncedDocument(ref)
  // Data from one operator's service must be neither written to another nor shown there.
  const service = serviceSlug()
  let isRecent = createRecencyCheck()
  writeQueueOf(ref).lastReadAt = elapsedTimeMs()
  let stored = await document.read()
  if (!stored || isLegacyProfileList(stored)) {
    // To record the deletion of an account, a missing document is created without the check by `mayCreateDocument`.
    const isDeletion = pendingBefore.some(({ kind }) => kind === 'accountDeleted')
    if (!isDeletion && !(await mayCreateDocument(ref.owner, documentFile(ref.profileId)))) return 'not read'
    // The document is read again, because another device may have created it meanwhile.
    isRecent = createRecencyCheck()
    stored = await document.read()
  }
  if (ref.profileId && stored && isPossibleTombstone(stored) && (await isDeleted(ref))) return 'not read'
  if (service !== serviceSlug() || !isRecent()) return 'not read'
  if (!stored && pendingChanges(ref).length === 0) {
    // Without pending changes, a missing document isn't created.
    markSafeChanges(ref)
    return 'stored'
  }
  const before = stored ?? document.initialContent()
  // Must be called after the read, which may reveal the service's time.
  correctTimes()
  // Includes the changes that the viewer made while the document was read.
  const pending = pendingChanges(ref)
  const isPending = ({ at }: PendingChange) => pending.some(change => change.at === at)
  const repeated = changesToReapply(ref, before).filter(change => !isPending(change))
  const changes = [...repeated, ...pending].sort((one, other) => one.at - other.at)
  const { after, settled, effective, withoutTarget } = applyAll(document, before, changes)
  withoutTarget.forEach(requeueChange)
  forgetWrittenChanges(change => withoutTarget.some(({ at }) => at === change.at))

  // Must be called before the write, which could take so long that the new changes would count as safe.
  markSafeChanges(ref)
  // A missing document is written even if the settled changes have no effect, because its initial content may already
  // include them.
  const toWrite = stored ? effective : settled
  // Until the service's time is known, the document is written even if the pending changes have no effect. A slow clock
  // may make them look outdated, and the response can reveal the right time.
  if (toWrite.length > 0 || (settled.some(isPending) && !isServiceTimeKnown())) {
    if (ref.owner === getOwner()) trackWrittenChanges(toWrite)
    if (!(await succeeds(document.write(after, isRecent)))) return 'not written'
    if (service !== serviceSlug()) return 'not read'
  }

  removePendingChanges(change => isSameDocument(change, ref) && settled.some(({ at }) => at === change.at))
  saveLocalCopyIfSignedIn(ref, after)
  const shownBefore = document.shown()
  document.show(withPendingChanges(document, after, pendingChanges(ref)))
  document.onRefreshed?.(shownBefore)
  for (const change of settled.filter(isPending)) {
    document.onWritten?.(before, change, after)
    if (change.kind === 'defaultProfiles') keepChangesOfDefaultProfiles(ref.owner, change.profiles, before)
  }
  return withoutTarget.length > 0 ? 'stored in part' : 'stored'
}

/** Changes that this version doesn't know are skipped, and stay pending. */
function applyAll(document: SyncedDocument, before: object, changes: PendingChange[]) {
  const settled: PendingChange[] = []
  const effective: PendingChange[] = []
  const withoutTarget: PendingChange[] = []
  let after = before
  for (const change of changes) {
    const changed = withChange(document, after, change)
    if (!changed) continue
    if (isTargetMissing(change, after) && mayTargetReappear(change)) withoutTarget.push(change)
    else settled.push(change)
    if (changed !== after) effective.push(change)
    after = changed
  }
  return { after, settled, effective, withoutTarget }
}

/**
 * If the account turns out to have other profiles, the changes to a default profile that it lacks move to its first
 * profile of the same kind.
 */
function keepChangesOfDefaultProfiles(owner: string, added: Profile[], { profiles = [] }: AllProfiles): void {
  for (const { id, isKidProfile = false } of added) {
    const first = profiles.find(one => (one.isKidProfile ?? false) === isKidProfile)
    if (!first || profiles.some(one => one.id === id)) continue
    moveChanges({ owner, profileId: id }, { owner, profileId: first.id })
    void flushNow({ owner, profileId: first.id })
  }
}

const isProfileDeletion = (
  change: PendingChange,
): change is PendingChange<Extract<DocumentChange, { kind: 'profileDeleted' }>> => change.kind === 'profileDeleted'

const isOld = (at: number) => serviceTimeMs() - at > CONCURRENCY_WINDOW_MS

async function erase({ owner, profileId = '', at }: PendingChange): Promise<Outcome> {
  const ref = { owner, profileId }
  const isRecent = createRecencyCheck()
  const data = isOld(at) ? await readProfileData(owner, profileId) : undefined
  if (data && wasUsedAfterDeletion(data, at)) {
    removePendingChanges(
      change => isSameDocument(change, ref) || (isProfileDeletion(change) && change.id === profileId),
    )
    return 'stored'
  }
  void removeLocalCopy(ref)
  const deletion = deleteFile(profileFile(profileId), owner, profileTombstone(profileId), isRecent)
  if (!(await succeeds(deletion))) return 'not written'
  removePendingChanges(change => isSameDocument(change, ref))
  forgetWrittenChanges(change => isSameDocument(change, ref))
  return 'stored'
}

const listedProfiles = () => profileStore.getState().allProfiles?.profiles?.map(({ id }) => id) ?? []

/** Whether the account's list is known and lacks the profile. False while default profiles are pending. */
function isUnlisted({ owner, profileId }: DocumentRef): boolean {
  const listed = listedProfiles()
  if (!profileId || owner !== getOwner() || listed.length === 0 || listed.includes(profileId)) return false
  return pendingChanges({ owner }).every(({ kind }) => kind !== 'defaultProfiles')
}

/** Reads and shows the list of profiles to find out whether the profile is still in it. */
async function isDeleted(ref: DocumentRef): Promise<boolean> {
  const account = await getProfiles(ref.owner)
  if (account) accountDocument(ref.owner).show(account)
  return isUnlisted(ref)
}

/** With `isAutomatic`, profiles whose playback position is written later are left out. */
export async function drainPendingProfileIntents(isAutomatic = false): Promise<void> {
  clearTimeout(drainTimer)
  drainTimer = undefined
  const owner = getOwner()
  if (!owner) return
  assignOwnerToLegacyChanges(owner, listedProfiles())
  const isOrphan = (change: PendingChange) => isUnlisted(change) && change.kind !== 'erase'
  for (const forget of [removePendingChanges, forgetWrittenChanges])
    forget(change => isOrphan(change) && !mayTargetReappear(change))
  const changes = [...allPendingChanges(), ...allWrittenChanges()]
  if (changes.some(isOrphan)) scheduleDrain()
  const due = changes.filter(change => change.owner === owner && !isOrphan(change))
  const profileIds = new Set(due.map(({ profileId }) => profileId))
  const refs = [...profileIds].map(profileId => ({ owner, profileId }))
  await Promise.all(refs.filter(ref => !isAutomatic || !writeQueueOf(ref).positionTimer).map(flushNow))
}
