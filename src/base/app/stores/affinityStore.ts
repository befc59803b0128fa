// The selected profile's scores for content types.
import type { ProfileData } from '../../schemas/profiles'
import { AFFINITY_CONSTANTS, computeAffinity } from './affinity'
import { appStore } from './appStore'
import { createStore } from './createStore'

type AffinityFields = {
  scores: Record<string, number>
  /** Whether there is enough data for reliable scores. */
  ranked: boolean
  /** Whether the scores may sort the profile's rails. */
  applyEnabled: boolean
  computedForProfileId: string | null
}

type ScoredProfile = Pick<ProfileData, 'id' | 'watchings' | 'favorites'> & { affinityEnabled?: unknown }

type AffinityState = AffinityFields & {
  /** If the scores were last computed for the same profile, only `force` computes them again. */
  setFromProfile(profile: ScoredProfile | null, force?: boolean): void
  reset(): void
}

const initial: AffinityFields = { scores: {}, ranked: false, applyEnabled: false, computedForProfileId: null }

export const affinityStore = createStore<AffinityState>((set, get) => ({
  ...initial,
  setFromProfile: (profile, force = false) => {
    if (!profile || appStore.getState().application.settings?.enable_generative_ui !== true) return set(initial)
    const { id = null, affinityEnabled } = profile
    if (!force && id === get().computedForProfileId) return
    const { scores, totalSignal } = computeAffinity(profile)
    const ranked = totalSignal >= AFFINITY_CONSTANTS.MIN_SIGNAL
    set({ scores: ranked ? scores : {}, ranked, applyEnabled: affinityEnabled === true, computedForProfileId: id })
  },
  reset: () => set(initial),
}))
