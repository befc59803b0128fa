// Finds a channel's category, and the channel's neighbours in it.
import { createAgeRatingFilter } from '../../../base/app/items/ageRating'
import { getChannelBundles } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findItemIndexes } from '../catalogue/itemIndexes'

type ChannelSiblings = { categoryIndex: number; itemList: ContentItem[]; itemIndex: number }

/** Undefined for a channel that isn't found in a category. */
export function findChannelSiblings(channelId: string): ChannelSiblings | undefined {
  const { categoryIndex } = findItemIndexes('Channels', channelId) ?? {}
  if (categoryIndex === undefined) return undefined
  const isForThisAge = createAgeRatingFilter()
  const items = getChannelBundles().categories[categoryIndex]?.items ?? []
  // The channel itself stays in the list: it may be hidden from the profile, but opened with the parental code.
  const itemList = items.filter(item => item._id === channelId || isForThisAge(item))
  const itemIndex = itemList.findIndex(({ _id }) => _id === channelId)
  return { categoryIndex, itemList, itemIndex }
}
