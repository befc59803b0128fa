// The two documents as the storage has them now. Nothing stands for a missing one. A failed read rejects, and so does an
// answer that can't be true.
import { AnswerError } from '../../../app/requests/fetchWithTimeout'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import { profileSettings } from '../profileSettings'
import { getUserPath } from '../storage/directRoute'
import { getFile, getPublicFile } from '../storage/objectStorage'
import { ALL_PROFILES_FILE, LEGACY_PROFILES_FILE, profileFile } from './fileNames'
import { mayBeMissing, mayBeNewList, noteFound, noteUnread } from './knownDocuments'
import { settleAllProfiles, settleProfileData } from './normalize'

export async function readAllProfiles(owner: string): Promise<AllProfiles | undefined> {
  const current = await readList(owner, ALL_PROFILES_FILE)
  if (current) return isOfFormerCustomer(current) ? { profiles: [], devices: [] } : current
  const older = (await readList(owner, LEGACY_PROFILES_FILE)) ?? (await readFromLegacyHost(owner))
  if (older) olderLists.add(older)
  return older
}

/** Who has deleted the account leaves its name to the next one, and nothing else. */
function isOfFormerCustomer({ profiles }: AllProfiles): boolean {
  const former = profiles?.[0]?.deletedCustomer
  const customer = authStore.getState().user?.customer?._id
  return Boolean(former && customer) && former !== customer
}

const olderLists = new WeakSet<object>()

/** Where the current one is only not found, an older list would take its place. */
export const isOlderList = (document: object): boolean => olderLists.has(document)

async function readList(owner: string, fileName: string): Promise<AllProfiles | undefined> {
  const stored = await getFile(fileName, owner)
  const document = stored === undefined ? undefined : settleAllProfiles(stored)
  // That of a new account begins with its devices.
  if (document?.profiles) noteFound(owner, fileName)
  else if (!mayBeNewList(owner, fileName)) throw new AnswerError(404, ' for a document that was there')
  return document
}

export async function readProfileData(owner: string, profileId: string): Promise<ProfileData | undefined> {
  const fileName = profileFile(profileId)
  const stored = await getFile(fileName, owner)
  if (stored !== undefined) {
    const document = settleProfileData(stored, profileId)
    noteFound(owner, fileName)
    return document
  }
  noteUnread(owner, fileName)
  if (!mayBeMissing(owner, fileName)) throw new AnswerError(404, ' for a document that was there')
  return undefined
}

async function readFromLegacyHost(owner: string): Promise<AllProfiles | undefined> {
  const { legacyHost } = profileSettings()
  if (!legacyHost) return undefined
  const { client, deployment, branding } = appStore.getState().application
  const path = [client, deployment, branding?.service, getUserPath(owner), LEGACY_PROFILES_FILE].join('/')
  const stored = await getPublicFile(`${legacyHost}/${path}`)
  return stored === undefined ? undefined : settleAllProfiles(stored)
}
