// Loads a viewer's documents for the screens: as the storage has them now, with the changes of this device that are
// still on their way. A read that fails rejects. No store is touched.
import { isDeviceGuest } from '../../account/service/signInMethods/guestAccount'
import { AnswerError } from '../../app/requests/fetchWithTimeout'
import { deviceStore } from '../../app/stores/deviceStore'
import type { AllProfiles, ProfileData } from '../../schemas/profiles'
import { documentFile } from './documents/fileNames'
import { isAwaited, isNewListAllowed } from './documents/knownDocuments'
import { type DocumentRef, keepsLocalCopies, readLocalCopy } from './documents/localCopies'
import { settleAllProfiles, settleProfileData } from './documents/normalize'
import { getOwner } from './owner'
import {
  accountDocument,
  keepLocalCopy,
  profileDocument,
  type SyncedDocument,
  withChange,
  withChangesShown,
} from './sync/documentKinds'
import { keepWaiting, waitingChanges } from './sync/waitingChanges'
import { changesToRepeat } from './sync/writtenChanges'

const readsLocalCopy = () => !deviceStore.getState().isConnectedToNetwork && keepsLocalCopies()

/** Nothing for an account that has no document yet. */
export function getProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return preserveLocalState(document, async () => {
    if (readsLocalCopy()) return settleAllProfiles((await readLocalCopy(document.ref)) ?? { profiles: [], devices: [] })
    return (await readAndKeep(document)) ?? (waitingChanges(document.ref).length > 0 ? document.blank() : undefined)
  })
}

/** What the device still has of an account whose document can't be read. Nothing on a device that keeps no copies. */
export function getKnownProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return preserveLocalState(document, async () => {
    const copy = await readLocalCopy(document.ref)
    return copy ? settleAllProfiles(copy) : undefined
  })
}

/** A new document for a profile that has none. Nothing only offline, on a device without a copy. */
export function getProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return preserveLocalState(document, async () => {
    if (!readsLocalCopy()) return (await readAndKeep(document)) ?? document.blank()
    return (await copyOf(document)) ?? (waitingChanges(document.ref).length > 0 ? document.blank() : undefined)
  })
}

/** What the device still has of a profile whose document can't be read: its own changes, if nothing else. */
export function getKnownProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return preserveLocalState(document, async () => (await copyOf(document)) ?? document.blank())
}

async function copyOf({ ref }: SyncedDocument<ProfileData>): Promise<ProfileData | undefined> {
  const copy = await readLocalCopy(ref)
  return copy ? settleProfileData(copy, ref.profileId ?? '') : undefined
}

async function readAndKeep<Content extends object>(document: SyncedDocument<Content>) {
  const stored = await document.read()
  if (stored) keepLocalCopy(document.ref, stored)
  else if (isMissingByMistake(document.ref)) throw new AnswerError(404, ' for a document that was there')
  return stored
}

/** Nobody is kept out by a lost list who signs in by hand, nor a guest, whose list is this device's alone. */
function isMissingByMistake({ owner, profileId }: DocumentRef): boolean {
  const isLetIn = !profileId && (isNewListAllowed() || isDeviceGuest(owner))
  return !isLetIn && isAwaited(owner, documentFile(profileId))
}

async function preserveLocalState<Content extends object>(
  document: SyncedDocument<Content>,
  load: () => Promise<Content | undefined>,
): Promise<Content | undefined> {
  // A write may be confirmed while the answer is under way, and the answer may still be older than it.
  const waitedBefore = waitingChanges(document.ref)
  const content = await load()
  if (!content) return undefined
  const waiting = [...waitedBefore, ...waitingChanges(document.ref)]
  // Another device's write has undone them since the last look.
  const undone = changesToRepeat(document.ref, content).filter(one => withChange(document, content, one) !== content)
  undone.forEach(keepWaiting)
  const changes = [...waiting, ...undone].sort((one, other) => one.at - other.at)
  return withChangesShown(document, content, changes)
}
