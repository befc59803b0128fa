// The files of an account's folder.
export const ALL_PROFILES_FILE = 'profiles_v2.json'
export const LEGACY_PROFILES_FILE = 'profiles.json'
export const MESSAGES_FILE = 'messages.json'

export const profileFile = (profileId: string) => `profile_${profileId}.json`
