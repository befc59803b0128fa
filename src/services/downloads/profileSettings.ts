import { profileStore } from '../../base/app/stores/profileStore'
import type { Profile } from '../../base/schemas/profiles'

/** A download uses the settings of the profile that has requested it, even if another one has been selected since. */
export function profileSettingsOf(profileId?: string): Partial<Profile> {
  const { selectedProfileId, currentProfile, allProfiles } = profileStore.getState()
  if (profileId === undefined || profileId === selectedProfileId) return currentProfile
  return allProfiles?.profiles?.find(({ id }) => id === profileId) ?? {}
}
