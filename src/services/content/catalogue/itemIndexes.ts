// Finds items in the categories of the catalogue. The category that the viewer has open is searched first.
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { contentStore, type HydratedCategory } from '../../../base/app/stores/contentStore'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { createVisibilityFilter } from '../visibleItems'

type ItemIndexes = { category_index: number; item_index: number }

// Finds the category of an item, and the item's index in it. Outside the open category, items that the profile may not
// see are neither found nor counted.
const createFinder =
  (type: ContentTypeName) =>
  (categories: readonly HydratedCategory[], id: string): ItemIndexes | null => {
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

export const findChannelIndexAndCategoryIndex = createFinder('Channels')
export const findCamIndexAndCategoryIndex = createFinder('Cams')
export const findRadioIndexAndCategoryIndex = createFinder('Radios')
export const findSeriesIndexAndCategoryIndex = createFinder('Series')
export const findCourseIndexAndCategoryIndex = createFinder('Courses')
export const findShortIndexAndCategoryIndex = createFinder('Shorts')
export const findFeedIndexAndCategoryIndex = createFinder('RSSFeeds')
export const findAudiobookIndexAndCategoryIndex = createFinder('Audiobooks')

/**
 * For a navigation state: the items of the category that the profile may see, and the item's index among them. The item
 * itself is always included, because it may have been opened with the parental code.
 */
export function findCategorySiblings(
  find: ReturnType<typeof createFinder>,
  categories: readonly HydratedCategory[],
  id: string,
) {
  const categoryIndex = find(categories, id)?.category_index ?? -1
  const isVisible = createVisibilityFilter()
  const itemList = categories[categoryIndex]?.items.filter(item => item._id === id || isVisible(item))
  return itemList && { categoryIndex, itemList, itemIndex: itemList.findIndex(({ _id }) => _id === id) }
}
