// Loads a viewer's documents for the screens: as the storage has them now, with the changes of this device that are
// still on their way. A read that fails rejects. No store is touched.
import { isDeviceGuest } from '../../account/service/signInMethods/guestAccount'
import { HttpError } from '../../app/requests/fetchWithTimeout'
import { deviceStore } from '../../app/stores/deviceStore'
import type { AllProfiles, ProfileData } from '../../schemas/profiles'
import { documentFile } from './documents/fileNames'
import { isDocumentExpected, isNewProfileListAllowed } from './documents/knownDocuments'
import { type DocumentRef, keepsLocalCopies, readLocalCopy } from './documents/localCopies'
import { coerceAllProfiles, coerceProfileData } from './documents/normalize'
import { getOwner } from './owner'
import { pendingChanges, requeueChange } from './sync/pendingChanges'
import {
  accountDocument,
  profileDocument,
  type SyncedDocument,
  saveLocalCopyIfSignedIn,
  withChange,
  withPendingChanges,
} from './sync/syncedDocuments'
import { changesToRepeat } from './sync/writtenChanges'

const readsLocalCopy = () => !deviceStore.getState().isConnectedToNetwork && keepsLocalCopies()

/** Nothing for an account that has no document yet. */
export function getProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return preserveLocalState(document, async () => {
    if (readsLocalCopy()) return coerceAllProfiles((await readLocalCopy(document.ref)) ?? { profiles: [], devices: [] })
    return (await readAndKeep(document)) ?? (pendingChanges(document.ref).length > 0 ? document.blank() : undefined)
  })
}

/** What the device still has of an account whose document can't be read. Nothing on a device that keeps no copies. */
export function getLocalProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return preserveLocalState(document, async () => {
    const copy = await readLocalCopy(document.ref)
    return copy ? coerceAllProfiles(copy) : undefined
  })
}

/** A new document for a profile that has none. Nothing only offline, on a device without a copy. */
export function getProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return preserveLocalState(document, async () => {
    if (!readsLocalCopy()) return (await readAndKeep(document)) ?? document.blank()
    return (await copyOf(document)) ?? (pendingChanges(document.ref).length > 0 ? document.blank() : undefined)
  })
}

/** What the device still has of a profile whose document can't be read: its own changes, if nothing else. */
export function getLocalProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return preserveLocalState(document, async () => (await copyOf(document)) ?? document.blank())
}

async function copyOf({ ref }: SyncedDocument<ProfileData>): Promise<ProfileData | undefined> {
  const copy = await readLocalCopy(ref)
  return copy ? coerceProfileData(copy, ref.profileId ?? '') : undefined
}

async function readAndKeep<Content extends object>(document: SyncedDocument<Content>) {
  const stored = await document.read()
  if (stored) saveLocalCopyIfSignedIn(document.ref, stored)
  else if (isMissingByMistake(document.ref)) throw new HttpError(404, ' for a document that was there')
  return stored
}

/** Nobody is kept out by a lost list who signs in by hand, nor a guest, whose list is this device's alone. */
function isMissingByMistake({ owner, profileId }: DocumentRef): boolean {
  const isLetIn = !profileId && (isNewProfileListAllowed() || isDeviceGuest(owner))
  return !isLetIn && isDocumentExpected(owner, documentFile(profileId))
}

async function preserveLocalState<Content extends object>(
  document: SyncedDocument<Content>,
  load: () => Promise<Content | undefined>,
): Promise<Content | undefined> {
  // A write may be confirmed while the answer is under way, and the answer may still be older than it.
  const waitedBefore = pendingChanges(document.ref)
  const content = await load()
  if (!content) return undefined
  const waiting = [...waitedBefore, ...pendingChanges(document.ref)]
  // Another device's write has undone them since the last look.
  const undone = changesToRepeat(document.ref, content).filter(one => withChange(document, content, one) !== content)
  undone.forEach(requeueChange)
  const changes = [...waiting, ...undone].sort((one, other) => one.at - other.at)
  return withPendingChanges(document, content, changes)
}
