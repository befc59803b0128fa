// Reads the documents from the storage. A failed read must reject: a document that seems to be missing may be created
// anew.
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import type { AllProfiles, ProfileData } from '../../../base/schemas/profiles'
import { isPlainObject } from '../../../base/schemas/values'
import { deploymentProfileConfig } from '../deploymentProfileConfig'
import { getUserPath } from '../storage/directStorage'
import { getFile, getPublicFile } from '../storage/objectStorage'
import { ALL_PROFILES_FILE, LEGACY_PROFILES_FILE, profileFile } from './fileNames'
import { isDocumentExpected, recordDocumentFound, recordDocumentMissing } from './knownDocuments'
import { coerceAllProfiles, coerceProfileData } from './normalize'

export async function readAllProfiles(owner: string): Promise<AllProfiles | undefined> {
  const current = await readList(owner, ALL_PROFILES_FILE)
  if (current) return isOfFormerCustomer(current) ? { profiles: [], devices: [] } : current
  // The legacy list must not replace a current one that is missing temporarily.
  if (isDocumentExpected(owner, ALL_PROFILES_FILE)) return undefined
  const older = (await readList(owner, LEGACY_PROFILES_FILE)) ?? (await readFromLegacyHost(owner))
  if (older) olderLists.add(older)
  return older
}

/** Whether the list belongs to a deleted account, and another customer has its user name by now. */
function isOfFormerCustomer({ profiles }: AllProfiles): boolean {
  const former = profiles?.[0]?.deletedCustomer
  const customer = authStore.getState().user?.customer?._id
  return Boolean(former && customer) && former !== customer
}

const olderLists = new WeakSet<object>()

/**
 * Whether the list comes from a legacy file. Before it is written, callers must make sure that there is no current
 * file, which it would replace.
 */
export const isLegacyProfileList = (document: object): boolean => olderLists.has(document)

const holdsNothing = (stored: unknown) => isPlainObject(stored) && Object.keys(stored).length === 0

async function readList(owner: string, fileName: string): Promise<AllProfiles | undefined> {
  const stored = await getFile(fileName, owner)
  const document = stored === undefined || holdsNothing(stored) ? undefined : coerceAllProfiles(stored)
  if (document?.profiles) recordDocumentFound(owner, fileName)
  else recordDocumentMissing(owner, fileName, holdsNothing(stored))
  // A document without profiles counts as missing while one with profiles is expected.
  return document?.profiles || !isDocumentExpected(owner, fileName) ? document : undefined
}

export async function readProfileData(owner: string, profileId: string): Promise<ProfileData | undefined> {
  const fileName = profileFile(profileId)
  const stored = await getFile(fileName, owner)
  if (stored === undefined || holdsNothing(stored)) {
    recordDocumentMissing(owner, fileName, holdsNothing(stored))
    return undefined
  }
  const document = coerceProfileData(stored, profileId)
  recordDocumentFound(owner, fileName)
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
