export const ALL_PROFILES_FILE = 'profiles_v2.json'
export const LEGACY_PROFILES_FILE = 'profiles.json'
export const MESSAGES_FILE = 'messages.json'

export const profileFile = (profileId: string) => `profile_${profileId}.json`

/** The file of a profile's data or, without a profile, of the account's document. */
export const documentFile = (profileId: string | undefined) => (profileId ? profileFile(profileId) : ALL_PROFILES_FILE)

/** The marker file beside a document. Its field `isThere` tells other devices that the document was written. */
export const existenceMarkerFile = (fileName: string) =>
  profileFile(fileName === ALL_PROFILES_FILE ? 'known' : fileName.replace(/^profile_(.+)\.json$/, 'known-$1'))
