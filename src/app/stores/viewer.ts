import type { profileStore } from './profileStore'

/** Names the profile and its age level. When it changes, what was chosen for the one before must go. */
export const viewerKey = ({ selectedProfileId, currentProfile }: ReturnType<typeof profileStore.getState>): string =>
  `${selectedProfileId} ${currentProfile.parental?.index}`
