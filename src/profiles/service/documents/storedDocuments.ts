// The two documents as the storage has them now. Nothing stands for a missing one. A failed read rejects, and so does an
// answer that can't be true.
import { appStore } from '../../../app/stores/appStore'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import { profileSettings } from '../profileSettings'
import { getUserPath } from '../storage/directRoute'
import { getFile, getPublicFile } from '../storage/objectStorage'
import { ALL_PROFILES_FILE, LEGACY_PROFILES_FILE, profileFile } from './fileNames'
import { mayBeNew, noteFound } from './knownDocuments'
import { settleAllProfiles, settleProfileData } from './normalize'

export const readAllProfiles = async (owner: string): Promise<AllProfiles | undefined> =>
  (await readDocument(owner, ALL_PROFILES_FILE, settleAllProfiles)) ??
  (await readDocument(owner, LEGACY_PROFILES_FILE, settleAllProfiles)) ??
  (await readFromLegacyHost(owner))

export const readProfileData = (owner: string, profileId: string): Promise<ProfileData | undefined> =>
  readDocument(owner, profileFile(profileId), stored => settleProfileData(stored, profileId))

async function readDocument<Document>(owner: string, fileName: string, settle: (stored: unknown) => Document) {
  const stored = await getFile(fileName, owner)
  if (stored !== undefined) {
    const document = settle(stored)
    noteFound(owner, fileName)
    return document
  }
  if (!mayBeNew(owner, fileName)) throw new Error('A document that was there is missing')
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
