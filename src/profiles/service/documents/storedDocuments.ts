// The two documents as the storage has them now. Nothing stands for one that isn't found, or holds nothing. A failed read
// rejects, and so does an answer that is no document.
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import { isPlainObject } from '../../../schemas/values'
import { deploymentProfileConfig } from '../deploymentProfileConfig'
import { getUserPath } from '../storage/directStorage'
import { getFile, getPublicFile } from '../storage/objectStorage'
import { ALL_PROFILES_FILE, LEGACY_PROFILES_FILE, profileFile } from './fileNames'
import { isDocumentExpected, noteFound, noteMissed } from './knownDocuments'
import { coerceAllProfiles, coerceProfileData } from './normalize'

export async function readAllProfiles(owner: string): Promise<AllProfiles | undefined> {
  const current = await readList(owner, ALL_PROFILES_FILE)
  if (current) return isOfFormerCustomer(current) ? { profiles: [], devices: [] } : current
  // An older list would take the place of one that is only not found.
  if (isDocumentExpected(owner, ALL_PROFILES_FILE)) return undefined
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

/** So it would where the current one was never seen here. */
export const isLegacyProfileList = (document: object): boolean => olderLists.has(document)

const holdsNothing = (stored: unknown) => isPlainObject(stored) && Object.keys(stored).length === 0

async function readList(owner: string, fileName: string): Promise<AllProfiles | undefined> {
  const stored = await getFile(fileName, owner)
  const document = stored === undefined || holdsNothing(stored) ? undefined : coerceAllProfiles(stored)
  if (document?.profiles) noteFound(owner, fileName)
  else noteMissed(owner, fileName, holdsNothing(stored))
  // That of a new account begins with its devices.
  return document?.profiles || !isDocumentExpected(owner, fileName) ? document : undefined
}

export async function readProfileData(owner: string, profileId: string): Promise<ProfileData | undefined> {
  const fileName = profileFile(profileId)
  const stored = await getFile(fileName, owner)
  if (stored === undefined || holdsNothing(stored)) {
    noteMissed(owner, fileName, holdsNothing(stored))
    return undefined
  }
  const document = coerceProfileData(stored, profileId)
  noteFound(owner, fileName)
  return document
}

async function readFromLegacyHost(owner: string): Promise<AllProfiles | undefined> {
  const { legacyHost } = deploymentProfileConfig()
  if (!legacyHost) return undefined
  const { client, deployment, branding } = appStore.getState().application
  const path = [client, deployment, branding?.service, getUserPath(owner), LEGACY_PROFILES_FILE].join('/')
  const stored = await getPublicFile(`${legacyHost}/${path}`)
  return stored === undefined ? undefined : coerceAllProfiles(stored)
}
