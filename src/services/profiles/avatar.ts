import type { Profile } from '../../base/schemas/profiles'

/** A kids profile always shows the operator's avatar for kids, if there is one. */
export const getProfileAvatar = (
  profile: Partial<Pick<Profile, 'avatar' | 'isKidProfile'>> | null | undefined,
  kidsAvatar?: string,
): string | undefined => (profile?.isKidProfile === true && kidsAvatar) || profile?.avatar || undefined
