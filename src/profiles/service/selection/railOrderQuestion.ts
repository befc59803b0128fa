import type { Profile } from '../../../schemas/profiles'

/** Offers a profile, once, to order the rails by its taste. The ordering isn't built yet, so nobody is asked. */
export const askAboutRailOrder = async (_profile: Profile): Promise<void> => {}
