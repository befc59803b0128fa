// The channels that a viewer zaps through: those of the channel's category that the profile may see.
import { createAgeRatingFilter } from '../../app/items/ageRating'
import { getChannelBundles } from '../../app/stores/contentStore'
import type { ContentItem } from '../../schemas/contentItem'
import { findChannelIndexAndCategoryIndex } from '../catalogue/itemPosition'

type ChannelPosition = { categoryIndex: number; itemList: ContentItem[]; itemIndex: number }

/** Nothing for a channel that stands in no category, or only where the profile may not see it. */
export function findChannelPosition(channelId: string): ChannelPosition | undefined {
  const { categories } = getChannelBundles()
  const position = findChannelIndexAndCategoryIndex(categories, channelId)
  if (!position) return undefined
  const isForThisAge = createAgeRatingFilter()
  const items = categories[position.category_index]?.items ?? []
  // The channel itself may be locked away and still have been opened, with the parental code.
  const itemList = items.filter(item => item._id === channelId || isForThisAge(item))
  const itemIndex = itemList.findIndex(({ _id }) => _id === channelId)
  return { categoryIndex: position.category_index, itemList, itemIndex }
}
