import type { Profile } from '../../schemas/profiles'

/** A kids profile shows the operator's picture for kids, whatever it has stored. */
export const getProfileAvatar = (
  profile: Partial<Pick<Profile, 'avatar' | 'isKidProfile'>> | null | undefined,
  kidsAvatar?: string,
): string | undefined => (profile?.isKidProfile === true && kidsAvatar) || profile?.avatar || undefined
