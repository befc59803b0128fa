import { profileStore } from '../../base/app/stores/profileStore'
import type { Profile } from '../../base/schemas/profiles'

/** Without `profileId`, returns the settings of the current profile. */
export function profileSettingsOf(profileId?: string): Partial<Profile> {
  const { selectedProfileId, currentProfile, allProfiles } = profileStore.getState()
  if (profileId === undefined || profileId === selectedProfileId) return currentProfile
  return allProfiles?.profiles?.find(({ id }) => id === profileId) ?? {}
}
