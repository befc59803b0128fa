// Finds items in the categories of the catalogue.
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { contentStore, getHydratedBundles } from '../../../base/app/stores/contentStore'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { createVisibilityFilter } from '../visibleItems'

/**
 * The category of an item, and the item's index in it. Outside the open category, items that the profile can't see
 * because of their age rating are neither found nor counted.
 */
export function findItemIndexes(type: ContentTypeName, id: string) {
  const { categories } = getHydratedBundles(type)
  const openCategory = contentStore.getState()[CONTENT_TYPE_CONFIG[type].navKey].categoryIndex
  const inOpenCategory = categories[openCategory]?.items.findIndex(({ _id }) => _id === id) ?? -1
  if (inOpenCategory >= 0) return { categoryIndex: openCategory, itemIndex: inOpenCategory }

  for (const [categoryIndex, { items }] of categories.entries()) {
    if (!items.some(({ _id }) => _id === id)) continue
    const itemIndex = filterAgeRatings(items).findIndex(({ _id }) => _id === id)
    if (itemIndex >= 0) return { categoryIndex, itemIndex }
  }
  return undefined
}

/** The item and the visible ones of its category, and the item's index among them. */
export function findCategorySiblings(type: ContentTypeName, id: string) {
  const categoryIndex = findItemIndexes(type, id)?.categoryIndex ?? -1
  const isVisible = createVisibilityFilter()
  const itemList = getHydratedBundles(type).categories[categoryIndex]?.items.filter(
    item => item._id === id || isVisible(item),
  )
  return itemList && { categoryIndex, itemList, itemIndex: itemList.findIndex(({ _id }) => _id === id) }
}
