// The one way in which a viewer's documents are written. A change is shown and put on the device at once. Then the
// document is read afresh, all that waits for it is applied, and only a confirmed write takes the changes off the
// device. What another device has written in the meantime therefore stays. A minute later a last look tells whether
// another device, writing at the same moment, has undone it (`sync/writtenChanges`).
import { serviceTime } from '../../app/clocks/serviceClock'
import { pauseBeforeRetry } from '../../app/clocks/spread'
import { serviceLabel } from '../../app/operator/serviceLabel'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { documentFile, profileFile } from './documents/fileNames'
import { isRead, mayBegin } from './documents/knownDocuments'
import { type DocumentRef, removeLocalCopy } from './documents/localCopies'
import { isOlderList, readProfileData } from './documents/storedDocuments'
import { erasedProfile, mayBeErased } from './newProfile'
import { getOwner } from './owner'
import { getProfiles } from './profileDocuments'
import { deleteFile } from './storage/objectStorage'
import { placeIn } from './sync/blindPlaces'
import { type Change, isSameDocument, type ProfileChange, type Waiting } from './sync/changes'
import {
  accountDocument,
  documentAt,
  keepLocalCopy,
  type SyncedDocument,
  withChange,
  withChangesShown,
} from './sync/documentKinds'
import { AT_ONCE_MS, isUsedSince, lastTimeOf } from './sync/lastChanges'
import { lacksTarget, mayGetItsTarget } from './sync/missingTargets'
import { showInOtherTabs } from './sync/otherTabs'
import {
  adoptChanges,
  allWaitingChanges,
  keepWaiting,
  redateChanges,
  removeChanges,
  saveChange,
  waitingChanges,
} from './sync/waitingChanges'
import {
  allWrittenChanges,
  changesToRepeat,
  forgetSafeChanges,
  forgetWritten,
  needsLook,
  noteWrite,
  OVERTAKING_MS,
} from './sync/writtenChanges'

const SYNC_DEBOUNCE_MS = 500
const NEXT_LOOK_MS = 60_000
/** At most, between a try that has failed and the next. */
const LONGEST_PAUSE_MS = 300_000
/** So often what plays on is stored. */
const TURN_MS = 450_000
/** Nothing plays on by then: its place is noted every ten seconds. */
const STANDS_STILL_MS = 15_000

type Timer = ReturnType<typeof setTimeout>

/**
 * A document's passes run one after another. `next` is the one that hasn't begun: all who ask share it. `playing` waits for
 * what plays on, `readAt` is the page's time of the last pass, and `failures` are those in a row.
 */
type Line = {
  tail: Promise<unknown>
  next?: Promise<boolean>
  timer?: Timer
  playing?: Timer
  readAt: number
  failures: number
}

const lines = new Map<string, Line>()
let replayTimer: Timer | undefined

function lineOf({ owner, profileId }: DocumentRef): Line {
  const key = JSON.stringify([owner, profileId])
  const line = lines.get(key) ?? { tail: Promise.resolve(), readAt: -Infinity, failures: 0 }
  lines.set(key, line)
  return line
}

/** True when the change is stored, false when it still waits. Never rejects. */
export async function submitChange(ref: DocumentRef, change: Change): Promise<boolean> {
  accept(ref, change)
  const line = lineOf(ref)
  const turn = line.readAt + TURN_MS - performance.now()
  if (!waitsForTurn(change) || turn <= 0) return flushNow(ref)
  clearTimeout(line.playing)
  line.playing = setTimeout(flushNow, Math.min(turn, STANDS_STILL_MS), ref)
  return false
}

function accept(ref: DocumentRef, change: Change): Waiting {
  const document = documentAt(ref)
  const held = document.held()
  const isBlind =
    change.kind === 'progress' &&
    !isRead(ref.owner, documentFile(ref.profileId)) &&
    (!held || placeIn(held, change) === undefined)
  const waiting = saveChange(ref, change, held && lastTimeOf(held, change), isBlind)
  if (held) document.show(withChangesShown(document, held, [waiting]))
  if (ref.profileId) showInOtherTabs(ref, waiting)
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
const waitsForTurn = (change: Change) => change.kind === 'progress' && !change.isWatching

/** What plays is left, or the application is: other devices may go on there. */
export async function storePlace(): Promise<void> {
  const ref = currentProfileRef()
  if (ref && lineOf(ref).playing) await flushNow(ref)
}

/** For presses that come in bursts: they share one write. False when no profile is current. */
export function changeCurrentProfileSoon(change: ProfileChange): boolean {
  const ref = currentProfileRef()
  if (!ref) return false
  accept(ref, change)
  const line = lineOf(ref)
  clearTimeout(line.timer)
  line.timer = setTimeout(flushNow, SYNC_DEBOUNCE_MS, ref)
  return true
}

function flushNow(ref: DocumentRef): Promise<boolean> {
  const line = lineOf(ref)
  clearTimeout(line.timer)
  clearTimeout(line.playing)
  line.playing = undefined
  line.next ??= line.tail.then(async () => {
    line.next = undefined
    const outcome = await reconcileAndPersist(ref).catch(() => 'not read' as const)
    const isDone = outcome === 'stored' || outcome === 'stored in part'
    // Without a connection nobody was asked.
    line.failures = isDone || !deviceStore.getState().isConnectedToNetwork ? 0 : line.failures + 1
    if (outcome !== 'stored' || needsLook(ref)) drainLater(line.failures)
    return isDone
  })
  line.tail = line.next
  return line.next
}

function drainLater(failures = 0) {
  const pauses = { first: NEXT_LOOK_MS, longest: LONGEST_PAUSE_MS }
  const pause = failures > 1 ? pauseBeforeRetry(failures - 1, pauses) : NEXT_LOOK_MS
  replayTimer ??= setTimeout(drainPendingProfileIntents, pause, true)
}

type Outcome = 'stored' | 'stored in part' | 'not read' | 'not written'

const succeeds = (request: Promise<void>) =>
  request.then(
    () => true,
    () => false,
  )

async function reconcileAndPersist(ref: DocumentRef): Promise<Outcome> {
  const waiting = waitingChanges(ref)
  if (waiting.length === 0 && !needsLook(ref)) return 'stored'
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
  lineOf(ref).readAt = performance.now()
  let stored = await document.read()
  if (!stored || isOlderList(stored)) {
    // A deleted account has nothing to lose.
    const isDeletion = waiting.some(({ kind }) => kind === 'accountDeleted')
    if (!isDeletion && !(await mayBegin(ref.owner, documentFile(ref.profileId)))) return 'not read'
    // Another device may have begun it meanwhile.
    began = Date.now()
    stored = await document.read()
  }
  if (ref.profileId && stored && mayBeErased(stored) && (await isDeleted(ref))) return 'not read'
  // A device may fall asleep in between, and wake up hours later.
  if (service !== serviceLabel() || Date.now() - began > OVERTAKING_MS) return 'not read'
  if (!stored && waitingChanges(ref).length === 0) {
    // Somebody has deleted it, and a last look brings nothing back. Or another tab has only just begun it.
    forgetSafeChanges(ref)
    return 'stored'
  }
  const before = stored ?? document.blank()
  // The storage's answer has told the time.
  redateChanges(ref)
  // Presses that came during the read go along.
  const waitingNow = waitingChanges(ref)
  const isWaiting = ({ at }: Waiting) => waitingNow.some(change => change.at === at)
  const repeated = changesToRepeat(ref, before).filter(change => !isWaiting(change))
  const changes = [...repeated, ...waitingNow].sort((one, other) => one.at - other.at)
  const { after, settled, effective, withoutTarget } = applyAll(document, before, changes)
  withoutTarget.forEach(keepWaiting)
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
  keepLocalCopy(ref, after)
  const shownBefore = document.held()
  document.show(withChangesShown(document, after, waitingChanges(ref)))
  document.renewed?.(shownBefore)
  for (const change of settled) if (isWaiting(change)) document.written?.(before, change, after)
  return withoutTarget.length > 0 ? 'stored in part' : 'stored'
}

/** Changes that this version doesn't know are passed over. Those that change nothing any more are settled too. */
function applyAll(document: SyncedDocument, before: object, changes: Waiting[]) {
  const settled: Waiting[] = []
  const effective: Waiting[] = []
  const withoutTarget: Waiting[] = []
  let after = before
  for (const change of changes) {
    const changed = withChange(document, after, change)
    if (!changed) continue
    if (lacksTarget(change, after) && mayGetItsTarget(change)) withoutTarget.push(change)
    else settled.push(change)
    if (changed !== after) effective.push(change)
    after = changed
  }
  return { after, settled, effective, withoutTarget }
}

const isProfileDeletion = (change: Waiting): change is Waiting<Extract<Change, { kind: 'profileDeleted' }>> =>
  change.kind === 'profileDeleted'

const isLate = (at: number) => serviceTime() - at > AT_ONCE_MS

async function erase({ owner, profileId = '', at }: Waiting): Promise<Outcome> {
  const ref = { owner, profileId }
  const data = isLate(at) ? await readProfileData(owner, profileId) : undefined
  if (data && isUsedSince(data, at)) {
    removeChanges(change => isSameDocument(change, ref) || (isProfileDeletion(change) && change.id === profileId))
    return 'stored'
  }
  void removeLocalCopy(ref)
  const deletion = deleteFile(profileFile(profileId), owner, erasedProfile(profileId))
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
  const isListed = ({ profileId }: Waiting) => !profileId || listed.includes(profileId)
  adoptChanges(owner, listed)
  const isOrphan = (change: Waiting) => isUnlisted(change) && change.kind !== 'erase'
  for (const forget of [removeChanges, forgetWritten]) forget(change => isOrphan(change) && !mayGetItsTarget(change))
  if (allWaitingChanges().some(isOrphan)) drainLater()
  const due = [...allWaitingChanges(), ...allWrittenChanges()].filter(
    change => change.owner === owner && (isListed(change) || change.kind === 'erase'),
  )
  const profileIds = new Set(due.map(({ profileId }) => profileId))
  const refs = [...profileIds].map(profileId => ({ owner, profileId }))
  await Promise.all(refs.filter(ref => !isByItself || !lineOf(ref).playing).map(flushNow))
}
