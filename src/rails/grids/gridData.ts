// Where a grid finds its items: in the current category of the type that its screen is about.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { ScreenNames } from '../../app/routes/screenNames'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { filterStore } from '../../app/stores/filterStore'
import { profileStore } from '../../app/stores/profileStore'
import { getTranslation } from '../../app/texts/texts'
import type { ContentItem } from '../../schemas/contentItem'

type GridPlace = { isExternallyDriven?: boolean; type: string; state: ReturnType<typeof contentStore.getState> }

/** Fit for a selector of the content store. A grid that is given its items has no categories. */
export function resolveGridCategoryIndex({ isExternallyDriven, type, state }: GridPlace): number {
  // The check for an adapter has to come first, as the next line looks one up by this type.
  if (isExternallyDriven || !hasContentAdapter(type)) return 0
  return state[getContentAdapter(type).config.navKey].categoryIndex ?? 0
}

/**
 * Reads the store at the moment of the call and subscribes to nothing.
 */
const currentCategoryIndex = (type: string) => resolveGridCategoryIndex({ type, state: contentStore.getState() })

/**
 * Recordings come straight from the profile, without search or sorting. Otherwise the screen's
 * name doubles as the type of the adapter, and a missing category gives an empty list.
 */
export function getGridData(screenName: string): readonly ContentItem[] {
  const { recordings } = profileStore.getState().currentProfile
  if (screenName === ScreenNames.Recordings && recordings) return recordings as ContentItem[]
  if (!hasContentAdapter(screenName)) return []
  const adapter = getContentAdapter(screenName)
  const items = adapter.getHydratedBundles().categories[currentCategoryIndex(screenName)]?.items ?? []
  // An empty query is part of every title, so it keeps all items. " News " becomes "news" and
  // finds "Evening News".
  const query = filterStore.getState().query.trim().toLowerCase()
  const found = items.filter(item => adapter.getTitle(item).toLowerCase().includes(query))
  // The first item of the category, before the search, decides whether to sort by number. An item
  // without one counts as 0. `filter` has made a new array, so sorting leaves the adapter's own
  // list in its order.
  if (items[0]?.number !== undefined) found.sort((one, other) => Number(one.number ?? 0) - Number(other.number ?? 0))
  return adapter.filterGridItems(found)
}

/**
 * Keeps the order of the ids, repeats included. An id that the catalogue lacks drops out, because
 * `flatMap` flattens the empty array away.
 */
export function getDataById(ids: readonly string[], type: string): ContentItem[] {
  if (!hasContentAdapter(type)) return []
  const catalogue = getContentAdapter(type).getFlatList()
  return ids.flatMap(id => catalogue.get(id) ?? [])
}

export function filterChannelsByGenre<Channel extends Pick<ContentItem, 'genres'>>(
  channels: readonly Channel[] | undefined,
  genre: string,
): readonly Channel[] {
  // The translated label for all genres means no filter, just as an empty genre does. The channels
  // then come back as the same array, not a copy.
  if (!genre || genre === getTranslation('all_genres')) return channels ?? []
  const { selectedLanguage } = appStore.getState()
  const wanted = genre.toLowerCase()
  // Only names in the selected language count, in upper or lower case. A channel without genres is
  // left out.
  return (channels ?? []).filter(({ genres }) =>
    genres?.flat().some(({ l, t }) => l === selectedLanguage && t?.toLowerCase() === wanted),
  )
}

/** Whether the viewer made the current category. Those of favourites and watchlist have a type. */
export function getIsCategoryCustom(type: string): boolean {
  if (!hasContentAdapter(type)) return false
  const category = getContentAdapter(type).getBundleCategories()[currentCategoryIndex(type)]
  return Boolean(category?.customName && !category.categoryType)
}
