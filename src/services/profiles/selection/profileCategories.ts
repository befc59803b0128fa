// The categories that a profile has in front of the catalogue's: its watchlist, its favourites, and those that it has
// created.

import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES } from '../../../base/app/items/contentTypes'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import { Navigation } from '../../../base/app/routes/navigation'
import { type Category, isOwnCategory } from '../../../base/app/stores/catalogueIngest'
import { contentStore, getHydratedBundles, type HydratedCategory } from '../../../base/app/stores/contentStore'
import { uiStore } from '../../../base/app/stores/uiStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import type { ProfileData } from '../../../base/schemas/profiles'
import { idOf, type ListsByKey } from '../documents/listEntries'

const WITHOUT_CATEGORIES: readonly ContentTypeName[] = ['Verticals', 'Playlists', 'Recordings']

/** The routes whose pages can have a profile's own categories, each with its content type. */
export const CATEGORY_SCREEN_TYPES: Readonly<Record<string, ContentTypeName>> = Object.fromEntries(
  CONTENT_TYPES.filter(type => !WITHOUT_CATEGORIES.includes(type)).map(type => [
    CONTENT_TYPE_CONFIG[type].listRoute,
    type,
  ]),
)

/** Replaces the categories of the previous profile. */
export function setProfileCategories(profile: ProfileData): void {
  for (const screen of Object.keys(CATEGORY_SCREEN_TYPES)) setScreenCategories(screen, profile)
}

/**
 * Screens keep their selected category if it still exists. If there is no page to go back to, a screen at its first
 * category shows the new first one.
 */
export function refreshProfileCategories(profile: ProfileData): void {
  const isAtStart = !Navigation.canGoBack()
  for (const [screen, type] of Object.entries(CATEGORY_SCREEN_TYPES)) {
    if (isAtStart && selectedIndex(type) === 0) setScreenCategories(screen, profile)
    else refreshScreenCategories(screen, profile)
  }
  uiStore.setState({ categoryEditTimestamp: serviceTimeMs() })
}

/** With `name`, selects the profile's own category of that name. */
export function refreshScreenCategories(screen: string, profile: ProfileData, name?: string): void {
  const type = CATEGORY_SCREEN_TYPES[screen]
  if (!type) return
  const before = selectedCategory(type)
  setScreenCategories(screen, profile)
  const index = getHydratedBundles(type).categories.findIndex(one =>
    name === undefined ? isSameCategory(one, before) : one.customName === name && !one.categoryType,
  )
  const categoryIndex = Math.max(0, index)
  if (categoryIndex !== selectedIndex(type)) contentStore.getState().setNavigationState(type, { categoryIndex })
}

export const selectedCategory = (type: ContentTypeName): HydratedCategory | undefined =>
  getHydratedBundles(type).categories[selectedIndex(type)]

// The stored index may be -1, which counts as the first category.
function selectedIndex(type: ContentTypeName): number {
  const state = contentStore.getState()[CONTENT_TYPE_CONFIG[type].navKey]
  return 'categoryIndex' in state ? Math.max(0, state.categoryIndex) : 0
}

// The first translation replaces a missing id.
const idOfCategory = ({ category_id, translations }: HydratedCategory) => category_id || translations?.[0]?.t

export const isSameCategory = (one: HydratedCategory, other: HydratedCategory | undefined): boolean =>
  other !== undefined &&
  idOfCategory(one) === idOfCategory(other) &&
  one.categoryType === other.categoryType &&
  one.customName === other.customName

function setScreenCategories(screen: string, profile: ProfileData): void {
  const type = CATEGORY_SCREEN_TYPES[screen]
  if (!type) return
  const { bundles, setOwnCategories } = contentStore.getState()
  const own = profileCategories(profile, screen, type)
  const current = bundles[CONTENT_TYPE_CONFIG[type].bundleKey].categories.filter(isOwnCategory)
  if (own.length === current.length && own.every((one, index) => hasSameItems(one, current[index]!))) return
  setOwnCategories(type, own)
}

// The sequence of titles is ignored: otherwise a title of the watchlist would move to the front while it plays.
const hasSameItems = (one: Category, other: Category): boolean =>
  one.customName === other.customName &&
  one.categoryType === other.categoryType &&
  one.itemsInCategory.length === other.itemsInCategory.length &&
  other.itemsInCategory.every(id => one.itemsInCategory.includes(id))

function profileCategories(profile: ProfileData, screen: string, type: ContentTypeName): Category[] {
  const { flatListKey, profileKey, watchingsKey } = CONTENT_TYPE_CONFIG[type]
  const catalogue = contentStore.getState()[flatListKey]
  const idsOf = (entries: ListsByKey[string] = []) => entries.map(idOf).filter(id => catalogue.has(id))
  // A list that the operator has disabled gets no category, even if the profile has enabled it.
  const listed = (categoryType: 'favorites' | 'watchlist', screens: string[] = [], lists: ListsByKey = {}, key = '') =>
    isFeatureEnabled(categoryType) && screens.includes(screen) && Object.keys(lists).length > 0
      ? [{ itemsInCategory: idsOf(lists[key]), customName: getTranslation(categoryType), categoryType }]
      : []
  const custom = (profile.customCategories ?? [])
    .filter(({ name, contentType }) => name && contentType === screen)
    .map(({ name, content }) => ({ itemsInCategory: idsOf(content), customName: name }))
  return [
    ...listed('watchlist', profile.haveWatchlist, profile.watchings, watchingsKey),
    ...listed('favorites', profile.haveFavorites, profile.favorites, profileKey),
    ...custom.reverse(),
  ]
}
