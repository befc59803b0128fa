import type { Profile } from '../../base/schemas/profiles'

/** For a kids profile, the operator's `kidsAvatar` takes precedence. */
export const getProfileAvatar = (
  profile: Partial<Pick<Profile, 'avatar' | 'isKidProfile'>> | null | undefined,
  kidsAvatar?: string,
): string | undefined => (profile?.isKidProfile === true && kidsAvatar) || profile?.avatar || undefined
