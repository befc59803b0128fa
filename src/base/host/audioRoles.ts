// The purpose of an audio track, as the streaming library reports it.
type AudioTrack = { roles: readonly string[]; accessibilityPurpose?: string | null }

/** Audio descriptions and commentaries aren't main audio. */
export const isMainAudio = ({ roles, accessibilityPurpose }: AudioTrack): boolean =>
  !accessibilityPurpose && !roles.some(role => /descri|commentary/.test(role))
