// The categories that a profile puts in front of the catalogue's: its watchlist, its favourites and those it has made.
import { CONTENT_TYPE_CONFIG } from '../../../app/items/contentTypes'
import { contentStore, type EditedCategory, getHydratedBundles } from '../../../app/stores/contentStore'
import { getTranslation } from '../../../app/texts/texts'
import type { ContentTypeName } from '../../../schemas/contentItem'
import type { ProfileData } from '../../../schemas/profiles'
import { idOf, type ListsByKey } from '../documents/listEntries'

/** The screens that a profile can give categories, and whose they are. */
export const CATEGORY_SCREEN_TYPES: Readonly<Record<string, ContentTypeName>> = {
  Movies: 'Movies',
  Series: 'Series',
  Music: 'Albums',
  Cams: 'Cams',
  Channels: 'Channels',
  Courses: 'Courses',
  Games: 'Games',
  Podcasts: 'Podcasts',
  Radio: 'Radios',
  Shorts: 'Shorts',
  Audiobooks: 'Audiobooks',
  Feeds: 'RSSFeeds',
}

/** Replaces the categories of the profile before. */
export function setOwnCategories(profile: ProfileData): void {
  for (const screen of Object.keys(CATEGORY_SCREEN_TYPES)) setOwnCategoriesOf(screen, profile)
}

export function setOwnCategoriesOf(screen: string, profile: ProfileData): void {
  const type = CATEGORY_SCREEN_TYPES[screen]
  if (!type) return
  const { categories } = getHydratedBundles(type)
  const own = ownCategories(profile, screen, type)
  const operators = categories.filter(({ customName }) => !customName)
  // Writing goes through every item of the type.
  if (own.length === 0 && operators.length === categories.length) return
  contentStore.getState().setHydratedBundles(type, { categories: [...own, ...operators] })
}

function ownCategories(profile: ProfileData, screen: string, type: ContentTypeName): EditedCategory[] {
  const { flatListKey, profileKey, watchingsKey } = CONTENT_TYPE_CONFIG[type]
  const catalogue = contentStore.getState()[flatListKey]
  const itemsOf = (entries: ListsByKey[string] = []) => entries.flatMap(entry => catalogue.get(idOf(entry)) ?? [])
  const listed = (categoryType: 'watchlist' | 'favorites', screens: string[] = [], lists: ListsByKey = {}, key = '') =>
    screens.includes(screen) && Object.keys(lists).length > 0
      ? [{ items: itemsOf(lists[key]), customName: getTranslation(categoryType), categoryType }]
      : []
  const custom = (profile.customCategories ?? [])
    .filter(({ name, contentType }) => name && contentType === screen)
    .map(({ name, content }) => ({ items: itemsOf(content), customName: name }))
  return [
    ...listed('watchlist', profile.haveWatchlist, profile.watchings, watchingsKey),
    ...listed('favorites', profile.haveFavorites, profile.favorites, profileKey),
    ...custom.reverse(),
  ]
}
