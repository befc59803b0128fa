// The channels that a viewer zaps through: those of the channel's category that the profile may see.
import { createAgeRatingFilter } from '../../../base/app/items/ageRating'
import { getChannelBundles } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findChannelIndexAndCategoryIndex } from '../catalogue/itemIndexes'

type ChannelSiblings = { categoryIndex: number; itemList: ContentItem[]; itemIndex: number }

/** Undefined for a channel that is in no category, or only in categories that hide it from the profile. */
export function findChannelSiblings(channelId: string): ChannelSiblings | undefined {
  const { categories } = getChannelBundles()
  const indexes = findChannelIndexAndCategoryIndex(categories, channelId)
  if (!indexes) return undefined
  const isForThisAge = createAgeRatingFilter()
  const items = categories[indexes.category_index]?.items ?? []
  // The channel itself may be hidden from the profile, but opened with the parental code.
  const itemList = items.filter(item => item._id === channelId || isForThisAge(item))
  const itemIndex = itemList.findIndex(({ _id }) => _id === channelId)
  return { categoryIndex: indexes.category_index, itemList, itemIndex }
}
