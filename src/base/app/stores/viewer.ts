import type { profileStore } from './profileStore'

/** Identifies the profile and its age level, on which the visible content depends. */
export const viewerKey = ({ selectedProfileId, currentProfile }: ReturnType<typeof profileStore.getState>): string =>
  `${selectedProfileId} ${currentProfile.parental?.index}`
