// Loads a viewer's documents, with the changes that this device has yet to write.

import { HttpError } from '../../base/app/requests/fetchWithTimeout'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { AllProfiles, ProfileData } from '../../base/schemas/profiles'
import { isDeviceGuest } from '../account/signInMethods/guestAccount'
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
import { changesToReapply } from './sync/writtenChanges'

const mustReadLocalCopy = () => !deviceStore.getState().isConnectedToNetwork && keepsLocalCopies()

/** The account's document, which contains its profiles. May be undefined for a new account. */
export function getProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return withLocalChanges(document, async () => {
    if (mustReadLocalCopy())
      return coerceAllProfiles((await readLocalCopy(document.ref)) ?? { profiles: [], devices: [] })
    return (
      (await readAndSaveCopy(document)) ??
      (pendingChanges(document.ref).length > 0 ? document.initialContent() : undefined)
    )
  })
}

/** The device's copy of an account's document, for when the storage can't be read. Undefined if there is none. */
export function getLocalProfiles(owner = getOwner()): Promise<AllProfiles | undefined> {
  const document = accountDocument(owner)
  return withLocalChanges(document, async () => {
    const copy = await readLocalCopy(document.ref)
    return copy ? coerceAllProfiles(copy) : undefined
  })
}

/** May be undefined while the device is offline. */
export function getProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return withLocalChanges(document, async () =>
    mustReadLocalCopy() ? readCopy(document) : ((await readAndSaveCopy(document)) ?? document.initialContent()),
  )
}

/** Replaces `getProfile` when the storage can't be read. Without a copy on the device, returns the initial content. */
export function getLocalProfile(profileId: string, owner = getOwner()): Promise<ProfileData | undefined> {
  const document = profileDocument(owner, profileId)
  return withLocalChanges(document, async () => (await readCopy(document)) ?? document.initialContent())
}

async function readCopy({ ref }: SyncedDocument<ProfileData>): Promise<ProfileData | undefined> {
  const copy = await readLocalCopy(ref)
  return copy ? coerceProfileData(copy, ref.profileId ?? '') : undefined
}

async function readAndSaveCopy<Content extends object>(document: SyncedDocument<Content>) {
  const stored = await document.read()
  if (stored) saveLocalCopyIfSignedIn(document.ref, stored)
  else if (isMissingByMistake(document.ref)) throw new HttpError(404, ', missing document')
  return stored
}

/** After a manual sign-in, and for guests of this device, a missing list of profiles is accepted. */
function isMissingByMistake({ owner, profileId }: DocumentRef): boolean {
  const isAccepted = !profileId && (isNewProfileListAllowed() || isDeviceGuest(owner))
  return !isAccepted && isDocumentExpected(owner, documentFile(profileId))
}

async function withLocalChanges<Content extends object>(
  document: SyncedDocument<Content>,
  load: () => Promise<Content | undefined>,
): Promise<Content | undefined> {
  // These changes are applied even if their write is confirmed during the read, because the response may lack them.
  const pendingBefore = pendingChanges(document.ref)
  const content = await load()
  if (!content) return undefined
  const pending = [...pendingBefore, ...pendingChanges(document.ref)]
  // Written changes that the document lacks.
  const overwritten = changesToReapply(document.ref, content).filter(
    one => withChange(document, content, one) !== content,
  )
  overwritten.forEach(requeueChange)
  const changes = [...pending, ...overwritten].sort((one, other) => one.at - other.at)
  return withPendingChanges(document, content, changes)
}
