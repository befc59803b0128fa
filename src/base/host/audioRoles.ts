// The purpose of an audio track, as the streaming library reports it.
type AudioTrack = { roles: readonly string[]; accessibilityPurpose?: string | null }

/** False for commentaries, and for accessibility tracks such as audio descriptions. */
export const isMainAudio = ({ roles, accessibilityPurpose }: AudioTrack): boolean =>
  !accessibilityPurpose && !roles.some(role => /descri|commentary/.test(role))
