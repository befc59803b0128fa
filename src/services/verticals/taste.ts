// The genres and tags that a profile likes, derived from its watched reels and favourites.
import { appStore } from '../../base/app/stores/appStore'
import { getVerticalsBundles } from '../../base/app/stores/contentStore'
import { createStore } from '../../base/app/stores/createStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { childList, toStorableProgress } from '../content/playback/watchingEntries'
import { computeProgressFraction } from './episodes'
import { collectGenreTagNames, type TasteByName } from './ranking'
import type { Reel } from './reel'

const FAVORITE_WEIGHT = 3
const TASTE_HIGH_RATIO = 0.9
const TASTE_LOW_RATIO = 0.3

function weightForRatio(ratio: number): number {
  if (ratio >= TASTE_HIGH_RATIO) return 2
  return ratio >= TASTE_LOW_RATIO ? 1 : 0
}

type Favorites = readonly (string | { _id: string })[]

/** The weights of the genres and tags that a profile likes. */
export function buildVerticalsTaste(
  watchings: readonly WatchingEntry[],
  favorites: Favorites,
  reels: ReadonlyMap<string, Reel>,
  language: string,
): TasteByName {
  const taste = new Map<string, number>()
  const add = (id: string, weight: number) => {
    const reel = reels.get(id)
    if (!reel || weight <= 0) return
    for (const name of collectGenreTagNames(reel, language)) taste.set(name, (taste.get(name) ?? 0) + weight)
  }
  for (const entry of watchings) {
    const watchedShares = childList(entry).map(child => computeProgressFraction(toStorableProgress(child)))
    add(entry._id, weightForRatio(Math.max(0, ...watchedShares)))
  }
  for (const favorite of favorites) add(typeof favorite === 'string' ? favorite : favorite._id, FAVORITE_WEIGHT)
  return taste
}

type TasteState = {
  tasteByName: TasteByName
  watchedIds: ReadonlySet<string>
  computedForProfileId: string | null
  /** The language of the names in `tasteByName`. */
  language: string
}

type TasteActions = {
  /** Calculates the taste of the current profile, if necessary. */
  ensureComputed(): void
  reset(): void
}

const empty: TasteState = { tasteByName: new Map(), watchedIds: new Set(), computedForProfileId: null, language: '' }

export const useVerticalsTasteStore = createStore<TasteState & TasteActions>((set, get) => ({
  ...empty,
  ensureComputed: () => {
    const { currentProfile, profileStripped } = profileStore.getState()
    const profileId = profileStripped?.id ?? null
    if (profileId === null) return set(empty)
    const language = appStore.getState().selectedLanguage
    const last = get()
    if (profileId === last.computedForProfileId && language === last.language) return
    const watchings = currentProfile.watchings?.verticals ?? []
    const reels = new Map(
      getVerticalsBundles().categories.flatMap(({ items }) => items.map(item => [item._id, item as Reel])),
    )
    const favorites = currentProfile.favorites?.verticals ?? []
    set({
      tasteByName: buildVerticalsTaste(watchings, favorites, reels, language),
      watchedIds: new Set(watchings.flatMap(({ _id }) => _id || [])),
      // Without a catalogue, the taste has to be calculated again later.
      computedForProfileId: reels.size > 0 ? profileId : null,
      language,
    })
  },
  reset: () => set(empty),
}))
