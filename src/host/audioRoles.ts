// What a sound of a stream is for, as the streaming library tells it.
type Sound = { roles: readonly string[]; accessibilityPurpose?: string | null }

/** What describes the picture to those who can't see it, or comments on it, is only for who has chosen it. */
export const isMainAudio = ({ roles, accessibilityPurpose }: Sound): boolean =>
  !accessibilityPurpose && !roles.some(role => /descri|commentary/.test(role))
