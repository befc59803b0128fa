// The two documents as the storage has them now. Nothing stands for a missing one; a failed read rejects.
import { appStore } from '../../../app/stores/appStore'
import type { AllProfiles, ProfileData } from '../../../schemas/profiles'
import { profileSettings } from '../profileSettings'
import { getUserPath } from '../storage/directRoute'
import { getFile, getPublicFile } from '../storage/objectStorage'
import { ALL_PROFILES_FILE, LEGACY_PROFILES_FILE, profileFile } from './fileNames'
import { settleAllProfiles, settleProfileData } from './normalize'

export async function readAllProfiles(owner: string): Promise<AllProfiles | undefined> {
  const stored =
    (await getFile(ALL_PROFILES_FILE, owner)) ??
    (await getFile(LEGACY_PROFILES_FILE, owner)) ??
    (await readFromLegacyHost(owner))
  return stored === undefined ? undefined : settleAllProfiles(stored)
}

async function readFromLegacyHost(owner: string): Promise<unknown> {
  const { legacyHost } = profileSettings()
  if (!legacyHost) return undefined
  const { client, deployment, branding } = appStore.getState().application
  const path = [client, deployment, branding?.service, getUserPath(owner), LEGACY_PROFILES_FILE].join('/')
  return getPublicFile(`${legacyHost}/${path}`)
}

export async function readProfileData(owner: string, profileId: string): Promise<ProfileData | undefined> {
  const stored = await getFile(profileFile(profileId), owner)
  return stored === undefined ? undefined : settleProfileData(stored, profileId)
}
