import { profileStore } from '../../app/stores/profileStore'
import type { Profile } from '../../schemas/profiles'

/** What a download began with holds for it, whoever is watching meanwhile. */
export function settingsOf(profileId?: string): Partial<Profile> {
  const { selectedProfileId, currentProfile, allProfiles } = profileStore.getState()
  if (profileId === undefined || profileId === selectedProfileId) return currentProfile
  return allProfiles?.profiles?.find(({ id }) => id === profileId) ?? {}
}
