// Where an item stands in the catalogue: the category that the viewer is in comes first.
import { filterAgeRatings } from '../../app/items/ageRating'
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { contentStore, type HydratedCategory } from '../../app/stores/contentStore'
import type { ContentTypeName } from '../../schemas/contentItem'
import { createVisibilityFilter } from '../visibleItems'

type ItemPosition = { category_index: number; item_index: number }

// In the current category every item is found, in others only what the profile may see. There `item_index` counts
// in what it may see.
const finder =
  (type: ContentTypeName) =>
  (categories: readonly HydratedCategory[], id: string): ItemPosition | null => {
    const { categoryIndex } = contentStore.getState()[CONTENT_TYPE_CONFIG[type].navKey]
    const inCurrent = categories[categoryIndex]?.items.findIndex(({ _id }) => _id === id) ?? -1
    if (inCurrent >= 0) return { category_index: categoryIndex, item_index: inCurrent }

    for (const [category_index, { items }] of categories.entries()) {
      if (!items.some(({ _id }) => _id === id)) continue
      const item_index = filterAgeRatings(items).findIndex(({ _id }) => _id === id)
      if (item_index >= 0) return { category_index, item_index }
    }
    return null
  }

export const findChannelIndexAndCategoryIndex = finder('Channels')
export const findCamIndexAndCategoryIndex = finder('Cams')
export const findRadioIndexAndCategoryIndex = finder('Radios')
export const findSeriesIndexAndCategoryIndex = finder('Series')
export const findCourseIndexAndCategoryIndex = finder('Courses')
export const findShortIndexAndCategoryIndex = finder('Shorts')
export const findFeedIndexAndCategoryIndex = finder('RSSFeeds')
export const findAudiobookIndexAndCategoryIndex = finder('Audiobooks')

/**
 * As a navigation state keeps it, for a player that goes on in it: what the profile may see of the category, and the
 * item's place in that very list. The item itself may have been opened with the parental code.
 */
export function findCataloguePosition(
  find: ReturnType<typeof finder>,
  categories: readonly HydratedCategory[],
  id: string,
) {
  const categoryIndex = find(categories, id)?.category_index ?? -1
  const isVisible = createVisibilityFilter()
  const itemList = categories[categoryIndex]?.items.filter(item => item._id === id || isVisible(item))
  return itemList && { categoryIndex, itemList, itemIndex: itemList.findIndex(({ _id }) => _id === id) }
}
