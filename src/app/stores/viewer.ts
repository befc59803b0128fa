import type { profileStore } from './profileStore'

/** Changes with the profile and with its age level: what was chosen for the one before must go. */
export const viewerOf = ({ selectedProfileId, currentProfile }: ReturnType<typeof profileStore.getState>): string =>
  `${selectedProfileId} ${currentProfile.parental?.index}`
