// The files of an account's folder.
export const ALL_PROFILES_FILE = 'profiles_v2.json'
export const LEGACY_PROFILES_FILE = 'profiles.json'
export const MESSAGES_FILE = 'messages.json'

export const profileFile = (profileId: string) => `profile_${profileId}.json`

/** A profile's data; without a profile, the account's list of them. */
export const documentFile = (profileId: string | undefined) => (profileId ? profileFile(profileId) : ALL_PROFILES_FILE)

/** Of the mark that lies beside a document once anybody has written that. */
export const markerFile = (fileName: string) =>
  profileFile(fileName === ALL_PROFILES_FILE ? 'known' : fileName.replace(/^profile_(.+)\.json$/, 'known-$1'))
