// How much the selected profile favours each content type. Nothing scores profiles yet, so no type is favoured.
import { createStore } from './createStore'

type AffinityFields = {
  scores: Record<string, number>
  ranked: boolean
  // The profile agreed to have its screens ordered by the scores.
  applyEnabled: boolean
  computedForProfileId: string | null
}

// The parts of a profile that are scored.
type ScoredProfile = { id?: string; affinityEnabled?: boolean }

type AffinityState = AffinityFields & {
  setFromProfile(profile: ScoredProfile | null, force?: boolean): void
  reset(): void
}

const initial: AffinityFields = { scores: {}, ranked: false, applyEnabled: false, computedForProfileId: null }

export const affinityStore = createStore<AffinityState>(set => ({
  ...initial,
  setFromProfile: () => set(initial),
  reset: () => set(initial),
}))

export const useAffinityStore = affinityStore
