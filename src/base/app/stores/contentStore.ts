// State that the content pages share, such as the catalogue and the navigation state of each content type.
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import type { LatestEntry } from '../../schemas/latest'
import type { ProfileData } from '../../schemas/profiles'
import { type BundleKey, CONTENT_TYPE_CONFIG, contentTypeToNavKey, type FlatListKey } from '../items/contentTypes'
import { runInSlices } from '../performance/timeSlicing'
import { type Category, type ItemsById, ingestCategories, isOwnCategory } from './catalogueIngest'
import { type ContentNavigation, initialNavigation } from './contentNavigation'
import { createStore } from './createStore'

type Bundle = { categories: Category[] }

export type HydratedCategory = Category & { items: ContentItem[] }
export type HydratedBundle = { categories: HydratedCategory[] }

type CatalogueFields = Record<FlatListKey, ItemsById> & { bundles: Record<BundleKey, Bundle> }

type ContentFields = ContentNavigation &
  CatalogueFields & {
    // The selected profile's counts by genre (see `setRecommendations`).
    recommendations: NonNullable<ProfileData['recommendations']>
    // The item that a focused tile has last linked to the hero (see `useHeroLink`).
    hero: { type: string; data: ContentItem[] }
    actors: Record<string, unknown>[]
    // In unix seconds.
    dataLoadedTimestamp: number
    // `ts` is the time at which the assistant's reply arrived, in unix milliseconds.
    lastAiMessage: { message: string; sessionKey?: string; ts: number; profileId?: string } | undefined
    // Latest episodes by the id of their podcast; `latestEpisodes` has such maps by content type.
    podcastLatest: ReadonlyMap<string, LatestEntry>
    latestEpisodes: ReadonlyMap<string, ReadonlyMap<string, LatestEntry>>
    // The logo of each provider, by the provider's name.
    providerLogos: ReadonlyMap<string, string>
  }

// `setChannelNav` and so on, one for each navigation state.
type NavigationSetters = {
  [Key in keyof ContentNavigation as `set${Capitalize<Key>}`]: (fields: Partial<ContentNavigation[Key]>) => void
}

export type ContentState = ContentFields &
  NavigationSetters & {
    // Replaces the operator's categories of a type. If there are new items, earlier ones are removed unless
    // `shouldKeep` returns true for them.
    setBundlesByConfig(
      type: ContentTypeName,
      bundle: { categories?: unknown } | undefined,
      shouldKeep?: (id: string) => boolean,
    ): Promise<void>
    // Replaces the categories that the profile has in front of the operator's.
    setOwnCategories(type: ContentTypeName, own: readonly Category[]): void
    // `type` is a content type or the name of its menu, such as "Music".
    setNavigationState(type: string, fields: object): void
    resetNavigation(): void
    setLatestEpisodes(type: string, latest: ReadonlyMap<string, LatestEntry>): void
    setProviderLogos(providerLogos: ReadonlyMap<string, string>): void
    reset(): void
  }

const emptyCatalogue = { bundles: {} } as CatalogueFields
for (const { bundleKey, flatListKey } of Object.values(CONTENT_TYPE_CONFIG)) {
  emptyCatalogue.bundles[bundleKey] = { categories: [] }
  emptyCatalogue[flatListKey] = new Map()
}

const initial: ContentFields = {
  ...emptyCatalogue,
  ...initialNavigation,
  recommendations: [],
  hero: { type: '', data: [] },
  actors: [],
  dataLoadedTimestamp: 0,
  lastAiMessage: undefined,
  podcastLatest: new Map(),
  latestEpisodes: new Map(),
  providerLogos: new Map(),
}

// The latest conversion of each bundle, which an earlier one must not overwrite.
const newestIngest = new Map<BundleKey, object>()

export const contentStore = createStore<ContentState>((set, get) => {
  const mergeNavigation = (key: keyof ContentNavigation, fields: object) =>
    set(state => ({ [key]: { ...state[key], ...fields } }))

  const navigationSetters = Object.fromEntries(
    (Object.keys(initialNavigation) as (keyof ContentNavigation)[]).map(key => [
      `set${key.charAt(0).toUpperCase()}${key.slice(1)}`,
      (fields: object) => mergeNavigation(key, fields),
    ]),
  ) as NavigationSetters

  return {
    ...initial,
    ...navigationSetters,

    setBundlesByConfig: async (type, bundle, shouldKeep = () => true) => {
      const { bundleKey, contentKey, flatListKey } = CONTENT_TYPE_CONFIG[type]
      const thisIngest = {}
      newestIngest.set(bundleKey, thisIngest)
      const { categories, items } = await runInSlices(ingestCategories(bundle?.categories, contentKey, type))
      if (newestIngest.get(bundleKey) !== thisIngest) return
      const own = get().bundles[bundleKey].categories.filter(isOwnCategory)
      set(state => ({
        bundles: { ...state.bundles, [bundleKey]: { categories: [...own, ...categories] } },
        ...(items.size > 0 && {
          [flatListKey]: new Map([...[...state[flatListKey]].filter(([id]) => shouldKeep(id)), ...items]),
        }),
      }))
    },

    setOwnCategories: (type, own) => {
      const { bundleKey } = CONTENT_TYPE_CONFIG[type]
      const { bundles } = get()
      const operators = bundles[bundleKey].categories.filter(category => !isOwnCategory(category))
      set({ bundles: { ...bundles, [bundleKey]: { categories: [...own, ...operators] } } })
    },

    setNavigationState: (type, fields) => {
      const key = contentTypeToNavKey.get(type)
      if (key) mergeNavigation(key, fields)
    },

    resetNavigation: () => set(initialNavigation),

    setLatestEpisodes: (type, latest) =>
      set(({ latestEpisodes, podcastLatest }) => ({
        latestEpisodes: new Map(latestEpisodes).set(type, new Map([...(latestEpisodes.get(type) ?? []), ...latest])),
        ...(type === 'Podcasts' && { podcastLatest: new Map([...podcastLatest, ...latest]) }),
      })),

    setProviderLogos: providerLogos => set({ providerLogos }),

    reset: () => {
      newestIngest.clear()
      set(initial)
    },
  }
})

export const useContentStore = contentStore

const hydrations = new Map<BundleKey, { bundle: Bundle; flatList: ItemsById; hydrated: HydratedBundle }>()

/** The result is cached, so that it keeps its identity. */
export function getHydratedBundles(type: ContentTypeName): HydratedBundle {
  const { bundleKey, flatListKey } = CONTENT_TYPE_CONFIG[type]
  const state = contentStore.getState()
  const bundle = state.bundles[bundleKey]
  const flatList = state[flatListKey]
  const last = hydrations.get(bundleKey)
  if (last?.bundle === bundle && last.flatList === flatList) return last.hydrated
  const before = last?.flatList === flatList ? last : undefined
  const categories = bundle.categories.map(category => {
    const known = before?.hydrated.categories[before.bundle.categories.indexOf(category)]
    if (known) return known
    const items = category.itemsInCategory.flatMap(id => flatList.get(id) ?? [])
    return { ...category, items: type === 'Channels' ? sortByNumber(items) : items }
  })
  const hydrated = { categories }
  hydrations.set(bundleKey, { bundle, flatList, hydrated })
  return hydrated
}

/** If the first channel has no number, the operator's sequence stays. */
function sortByNumber(channels: ContentItem[]): ContentItem[] {
  const numberOf = ({ number }: { number?: unknown }) => Number(number ?? 0)
  return 'number' in (channels[0] ?? {}) ? channels.sort((one, other) => numberOf(one) - numberOf(other)) : channels
}

export const getChannelBundles = () => getHydratedBundles('Channels')
export const getVerticalsBundles = () => getHydratedBundles('Verticals')
export const getGameBundles = () => getHydratedBundles('Games')
