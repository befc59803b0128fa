// Chooses the reels of a feed, and their sequence.
import { hasParentalLock } from '../../base/app/items/ageRating'
import { getVerticalsBundles } from '../../base/app/stores/contentStore'
import { createVisibilityFilter } from '../content/visibleItems'
import { isCached } from '../downloads/cachedItems'
import { rankContainers, type TasteByName } from './ranking'
import { getVerticalsType, type Reel, type ReelEpisode, type ReelsPlayMode, type VerticalsType } from './reel'

export type Taste = { tasteByName: TasteByName; watchedIds: ReadonlySet<string>; language: string }

export type ReelsFeedRequest = { startItem: Reel | null; playMode: ReelsPlayMode; type: VerticalsType | null }

export type FeedPlan = {
  /** The reels of the first pass. */
  first: readonly Reel[]
  /** The reels that follow when the feed starts over after its last reel. */
  repeated: readonly Reel[]
}

/** The reels that can follow the pressed one, without duplicates. */
export function reelsForFeed(): Reel[] {
  const isVisible = createVisibilityFilter()
  const reels = new Map<string, Reel>()
  for (const { items } of getVerticalsBundles().categories) {
    for (const item of items) if (item._id && !reels.has(item._id)) reels.set(item._id, item as Reel)
  }
  return [...reels.values()].filter(reel => isVisible(reel) && !hasParentalLock(reel) && !reel.upsell)
}

const rank = (reels: readonly Reel[], { tasteByName, watchedIds, language }: Taste) =>
  rankContainers(reels, tasteByName, watchedIds, language)

export function planFeed(
  reels: readonly Reel[],
  { startItem, playMode, type }: ReelsFeedRequest,
  taste: Taste,
): FeedPlan {
  if (playMode === 'single') return { first: startItem ? [startItem] : [], repeated: [] }
  const isOfType = (reel: Reel) => type === null || getVerticalsType(reel) === type
  const start = startItem?._id && isOfType(startItem) ? [startItem] : []
  const pool = reels.filter(reel => isOfType(reel) && reel._id !== start[0]?._id)
  const repeatedStart = start.filter(({ _id }) => reels.some(reel => reel._id === _id))
  return { first: [...start, ...rank(pool, taste)], repeated: [...repeatedStart, ...pool] }
}

/** The reels of the next pass through the catalogue. */
export function planNextPass({ repeated }: FeedPlan, last: Reel | undefined, taste: Taste): Reel[] {
  const pass = rank(repeated, taste)
  if (pass.length > 1 && pass[0]!._id === last?._id) pass.push(pass.shift()!)
  return pass
}

const isDownloaded = ({ _id }: ReelEpisode) => isCached(_id)

/** Offline, returns the downloaded episodes and the one that is playing. */
export function playableEpisodes(
  { contentItems = [] }: Reel,
  isOnline: boolean,
  playing?: string,
): readonly ReelEpisode[] {
  return isOnline ? contentItems : contentItems.filter(one => one._id === playing || isDownloaded(one))
}

const TYPE_ORDER: readonly VerticalsType[] = ['single', 'series']

/** The types of which the viewer can play a reel now. */
export function availableTypesOf(reels: readonly Reel[], isOnline: boolean): VerticalsType[] {
  const playable = reels.filter(reel => isOnline || reel.contentItems?.some(isDownloaded))
  const types = new Set(playable.map(getVerticalsType))
  return TYPE_ORDER.filter(type => types.has(type))
}
