// A reel is a portrait video, which can have several episodes.
import type { ContentItem, ContentItemOf } from '../../base/schemas/contentItem'

export type Reel = ContentItemOf<'Verticals'>
export type ReelEpisode = NonNullable<Reel['contentItems']>[number]

export type VerticalsType = 'single' | 'series'

/** "feed" continues with the catalogue, "single" plays only the pressed reel. */
export type ReelsPlayMode = 'feed' | 'single'

export type ReelsFeedItem = {
  /** The reel, with its details once they have loaded. */
  container: Reel
  /** The episodes that the cell can play. */
  episodes: readonly ReelEpisode[]
  /** The reel's id, "#" and its index in the feed. */
  key: string
  /** Whether the cell has nothing to play, even after the request for its details has ended. */
  hasFailed: boolean
}

export function getVerticalsType({ type, contentItems }: Partial<ContentItem>): VerticalsType {
  if (type === 'series') return 'series'
  if (type === 'short') return 'single'
  return (contentItems?.length ?? 0) > 1 ? 'series' : 'single'
}
