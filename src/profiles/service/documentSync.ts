// The one way in which a viewer's documents are written. A change is shown and put on the device at once. Then the
// document is read afresh, all that waits for it is applied, and only a confirmed write takes the changes off the
// device. What another device has written in the meantime therefore stays. A minute later a last look tells whether
// another device, writing at the same moment, has undone it (`sync/writtenChanges`).

import { backoffDelay } from '../../app/clocks/jitter'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { serviceLabel } from '../../app/operator/serviceLabel'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { documentFile, profileFile } from './documents/fileNames'
import { mayCreateDocument, wasDocumentRead } from './documents/knownDocuments'
import { type DocumentRef, removeLocalCopy } from './documents/localCopies'
import { isLegacyProfileList, readProfileData } from './documents/storedDocuments'
import { isPossibleTombstone, profileTombstone } from './newProfile'
import { getOwner } from './owner'
import { getProfiles } from './profileDocuments'
import { deleteFile } from './storage/objectStorage'
import { type DocumentChange, isSameDocument, type PendingChange, type ProfileChange } from './sync/changes'
import { CONCURRENT_MS, isUsedSince, lastChangeTime } from './sync/lastWriteWins'
import { isTargetMissing, mayTargetReappear } from './sync/missingTargets'
import { broadcastChange } from './sync/otherTabs'
import {
  adoptChanges,
  allPendingChanges,
  pendingChanges,
  redateChanges,
  removeChanges,
  requeueChange,
  saveChange,
} from './sync/pendingChanges'
import {
  accountDocument,
  documentAt,
  type SyncedDocument,
  saveLocalCopyIfSignedIn,
  withChange,
  withPendingChanges,
} from './sync/syncedDocuments'
import { storedPosition } from './sync/unseenPositions'
import {
  allWrittenChanges,
  changesToRepeat,
  forgetSafeChanges,
  forgetWritten,
  MAX_READ_TO_WRITE_MS,
  needsVerification,
  noteWrite,
} from './sync/writtenChanges'

const SYNC_DEBOUNCE_MS = 500
const NEXT_LOOK_MS = 60_000
/** At most, between a try that has failed and the next. */
const LONGEST_PAUSE_MS = 300_000
/** So often what plays on is stored. */
const POSITION_WRITE_INTERVAL_MS = 450_000
/** Nothing plays on by then: its place is noted every ten seconds. */
const STANDS_STILL_MS = 15_000

type Timer = ReturnType<typeof setTimeout>

/**
 * A document's passes run one after another. `next` is the one that hasn't begun: all who ask share it. `playing` waits for
 * what plays on, `readAt` is the page's time of the last pass, and `failures` are those in a row.
 */
type WriteQueue = {
  tail: Promise<unknown>
  next?: Promise<boolean>
  timer?: Timer
  playing?: Timer
  readAt: number
  failures: number
}

const writeQueues = new Map<string, WriteQueue>()
let replayTimer: Timer | undefined

function writeQueueOf({ owner, profileId }: DocumentRef): WriteQueue {
  const key = JSON.stringify([owner, profileId])
  const line = writeQueues.get(key) ?? { tail: Promise.resolve(), readAt: -Infinity, failures: 0 }
  writeQueues.set(key, line)
  return line
}

/** True when the change is stored, false when it still waits. Never rejects. */
export async function submitChange(ref: DocumentRef, change: DocumentChange): Promise<boolean> {
  applyOptimistically(ref, change)
  const line = writeQueueOf(ref)
  const turn = line.readAt + POSITION_WRITE_INTERVAL_MS - performance.now()
  if (!waitsForTurn(change) || turn <= 0) return flushNow(ref)
  clearTimeout(line.playing)
  line.playing = setTimeout(flushNow, Math.min(turn, STANDS_STILL_MS), ref)
  return false
}

function applyOptimistically(ref: DocumentRef, change: DocumentChange): PendingChange {
  const document = documentAt(ref)
  const held = document.shown()
  const isBlind =
    change.kind === 'progress' &&
    !wasDocumentRead(ref.owner, documentFile(ref.profileId)) &&
    (!held || storedPosition(held, change) === undefined)
  const waiting = saveChange(ref, change, held && lastChangeTime(held, change), isBlind)
  if (held) document.show(withPendingChanges(document, held, [waiting]))
  if (ref.profileId) broadcastChange(ref, waiting)
  return waiting
}

function currentProfileRef(): DocumentRef | undefined {
  const profileId = profileStore.getState().profileStripped?.id
  return profileId && getOwner() ? { owner: getOwner(), profileId } : undefined
}

export async function changeCurrentProfile(change: ProfileChange): Promise<void> {
  const ref = currentProfileRef()
  if (ref) await submitChange(ref, change)
}

/** A place in a title waits for its turn, or until the title is left. All else that a viewer does is sent at once. */
const waitsForTurn = (change: DocumentChange) => change.kind === 'progress' && !change.isWatching

/** What plays is left, or the application is: other devices may go on there. */
export async function flushPlaybackPosition(): Promise<void> {
  const ref = currentProfileRef()
  if (ref && writeQueueOf(ref).playing) await flushNow(ref)
}

/** For presses that come in bursts: they share one write. False when no profile is current. */
export function changeCurrentProfileDebounced(change: ProfileChange): boolean {
  const ref = currentProfileRef()
  if (!ref) return false
  applyOptimistically(ref, change)
  const line = writeQueueOf(ref)
  clearTimeout(line.timer)
  line.timer = setTimeout(flushNow, SYNC_DEBOUNCE_MS, ref)
  return true
}

function flushNow(ref: DocumentRef): Promise<boolean> {
  const line = writeQueueOf(ref)
  clearTimeout(line.timer)
  clearTimeout(line.playing)
  line.playing = undefined
  line.next ??= line.tail.then(async () => {
    line.next = undefined
    const outcome = await reconcileAndPersist(ref).catch(() => 'not read' as const)
    const isDone = outcome === 'stored' || outcome === 'stored in part'
    // Without a connection nobody was asked.
    line.failures = isDone || !deviceStore.getState().isConnectedToNetwork ? 0 : line.failures + 1
    if (outcome !== 'stored' || needsVerification(ref)) scheduleDrain(line.failures)
    return isDone
  })
  line.tail = line.next
  return line.next
}

function scheduleDrain(failures = 0) {
  const pauses = { first: NEXT_LOOK_MS, longest: LONGEST_PAUSE_MS }
  const pause = failures > 1 ? backoffDelay(failures - 1, pauses) : NEXT_LOOK_MS
  replayTimer ??= setTimeout(drainPendingProfileIntents, pause, true)
}

type Outcome = 'stored' | 'stored in part' | 'not read' | 'not written'

const succeeds = (request: Promise<void>) =>
  request.then(
    () => true,
    () => false,
  )

async function reconcileAndPersist(ref: DocumentRef): Promise<Outcome> {
  const waiting = pendingChanges(ref)
  if (waiting.length === 0 && !needsVerification(ref)) return 'stored'
  if (!deviceStore.getState().isConnectedToNetwork) return 'not read'
  const erasure = waiting.find(({ kind }) => kind === 'erase')
  if (erasure) return erase(erasure)
  if (isUnlisted(ref)) return 'not read'
  // Only its data tell whether a profile was used since it was deleted here.
  for (const { id, at } of waiting.filter(isProfileDeletion))
    if (isLate(at) && !(await flushNow({ owner: ref.owner, profileId: id }))) return 'not read'

  const document = documentAt(ref)
  // What was read from one service must reach neither the storage nor the screens of another.
  const service = serviceLabel()
  let began = Date.now()
  writeQueueOf(ref).readAt = performance.now()
  let stored = await document.read()
  if (!stored || isLegacyProfileList(stored)) {
    // A deleted account has nothing to lose.
    const isDeletion = waiting.some(({ kind }) => kind === 'accountDeleted')
    if (!isDeletion && !(await mayCreateDocument(ref.owner, documentFile(ref.profileId)))) return 'not read'
    // Another device may have begun it meanwhile.
    began = Date.now()
    stored = await document.read()
  }
  if (ref.profileId && stored && isPossibleTombstone(stored) && (await isDeleted(ref))) return 'not read'
  // A device may fall asleep in between, and wake up hours later.
  if (service !== serviceLabel() || Date.now() - began > MAX_READ_TO_WRITE_MS) return 'not read'
  if (!stored && pendingChanges(ref).length === 0) {
    // Somebody has deleted it, and a last look brings nothing back. Or another tab has only just begun it.
    forgetSafeChanges(ref)
    return 'stored'
  }
  const before = stored ?? document.blank()
  // The storage's answer has told the time.
  redateChanges(ref)
  // Presses that came during the read go along.
  const waitingNow = pendingChanges(ref)
  const isWaiting = ({ at }: PendingChange) => waitingNow.some(change => change.at === at)
  const repeated = changesToRepeat(ref, before).filter(change => !isWaiting(change))
  const changes = [...repeated, ...waitingNow].sort((one, other) => one.at - other.at)
  const { after, settled, effective, withoutTarget } = applyAll(document, before, changes)
  withoutTarget.forEach(requeueChange)
  forgetWritten(change => withoutTarget.some(({ at }) => at === change.at))

  // Not what is written now: a device may sleep, or its clock be set, before the answer.
  forgetSafeChanges(ref)
  // What stands in for a missing document may have them all.
  const written = stored ? effective : settled
  if (written.length > 0) {
    if (ref.owner === getOwner()) noteWrite(written)
    if (!(await succeeds(document.write(after)))) return 'not written'
    if (service !== serviceLabel()) return 'not read'
  }

  removeChanges(change => isSameDocument(change, ref) && settled.some(({ at }) => at === change.at))
  saveLocalCopyIfSignedIn(ref, after)
  const shownBefore = document.shown()
  document.show(withPendingChanges(document, after, pendingChanges(ref)))
  document.onRefreshed?.(shownBefore)
  for (const change of settled) if (isWaiting(change)) document.onWritten?.(before, change, after)
  return withoutTarget.length > 0 ? 'stored in part' : 'stored'
}

/** Changes that this version doesn't know are passed over. Those that change nothing any more are settled too. */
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

const isProfileDeletion = (
  change: PendingChange,
): change is PendingChange<Extract<DocumentChange, { kind: 'profileDeleted' }>> => change.kind === 'profileDeleted'

const isLate = (at: number) => serviceTimeMs() - at > CONCURRENT_MS

async function erase({ owner, profileId = '', at }: PendingChange): Promise<Outcome> {
  const ref = { owner, profileId }
  const data = isLate(at) ? await readProfileData(owner, profileId) : undefined
  if (data && isUsedSince(data, at)) {
    removeChanges(change => isSameDocument(change, ref) || (isProfileDeletion(change) && change.id === profileId))
    return 'stored'
  }
  void removeLocalCopy(ref)
  const deletion = deleteFile(profileFile(profileId), owner, profileTombstone(profileId))
  if (!(await succeeds(deletion))) return 'not written'
  removeChanges(change => isSameDocument(change, ref))
  forgetWritten(change => isSameDocument(change, ref))
  return 'stored'
}

const listedProfiles = () => profileStore.getState().allProfiles?.profiles?.map(({ id }) => id) ?? []

/** Another device has deleted the profile, or a late write has undone it for a minute. */
function isUnlisted({ owner, profileId }: DocumentRef): boolean {
  const listed = listedProfiles()
  return profileId !== undefined && owner === getOwner() && listed.length > 0 && !listed.includes(profileId)
}

/** Looks at the list of profiles, which shows then. */
async function isDeleted(ref: DocumentRef): Promise<boolean> {
  const account = await getProfiles(ref.owner)
  if (account) accountDocument(ref.owner).show(account)
  return isUnlisted(ref)
}

/**
 * Sends what still waits for the signed-in account and the profiles in its list, and looks after what was written. When
 * nobody asks for it, a profile in which something plays on waits for its turn.
 */
export async function drainPendingProfileIntents(isByItself = false): Promise<void> {
  clearTimeout(replayTimer)
  replayTimer = undefined
  const owner = getOwner()
  if (!owner) return
  const listed = listedProfiles()
  const isListed = ({ profileId }: PendingChange) => !profileId || listed.includes(profileId)
  adoptChanges(owner, listed)
  const isOrphan = (change: PendingChange) => isUnlisted(change) && change.kind !== 'erase'
  for (const forget of [removeChanges, forgetWritten]) forget(change => isOrphan(change) && !mayTargetReappear(change))
  if (allPendingChanges().some(isOrphan)) scheduleDrain()
  const due = [...allPendingChanges(), ...allWrittenChanges()].filter(
    change => change.owner === owner && (isListed(change) || change.kind === 'erase'),
  )
  const profileIds = new Set(due.map(({ profileId }) => profileId))
  const refs = [...profileIds].map(profileId => ({ owner, profileId }))
  await Promise.all(refs.filter(ref => !isByItself || !writeQueueOf(ref).playing).map(flushNow))
}
