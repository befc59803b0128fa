import { profileStore } from '../../base/app/stores/profileStore'
import type { Profile } from '../../base/schemas/profiles'

/** The settings of the profile that has requested a download, even if another profile is selected now. */
export function profileSettingsOf(profileId?: string): Partial<Profile> {
  const { selectedProfileId, currentProfile, allProfiles } = profileStore.getState()
  if (profileId === undefined || profileId === selectedProfileId) return currentProfile
  return allProfiles?.profiles?.find(({ id }) => id === profileId) ?? {}
}
