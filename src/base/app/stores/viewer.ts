import type { profileStore } from './profileStore'

/**
 * Identifies the profile and its age level. When it changes, content that was chosen for the previous viewer must be
 * removed.
 */
export const viewerKey = ({ selectedProfileId, currentProfile }: ReturnType<typeof profileStore.getState>): string =>
  `${selectedProfileId} ${currentProfile.parental?.index}`
