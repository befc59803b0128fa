// A reel is a portrait video with one or more episodes. Each cell of the feed shows one reel.
import type { ContentItem, ContentItemOf } from '../../base/schemas/contentItem'

export type Reel = ContentItemOf<'Verticals'>
export type ReelEpisode = NonNullable<Reel['contentItems']>[number]

export type VerticalsType = 'single' | 'series'

/** "feed" continues with the ranked catalogue, "single" plays only the pressed reel. */
export type ReelsPlayMode = 'feed' | 'single'

export type ReelsFeedItem = {
  /** The reel, with its details once they have loaded. */
  container: Reel
  /** The episodes that the cell can play: offline, only the downloaded ones and the one that is playing. */
  episodes: readonly ReelEpisode[]
  /** The reel's id, "#" and its index in the feed, because one reel may have several cells. */
  key: string
  /**
   * Whether the cell has nothing to play. Details that couldn't be loaded are requested again when the viewer comes
   * near the cell.
   */
  hasFailed: boolean
}

export function getVerticalsType({ type, contentItems }: Partial<ContentItem>): VerticalsType {
  if (type === 'series') return 'series'
  if (type === 'short') return 'single'
  return (contentItems?.length ?? 0) > 1 ? 'series' : 'single'
}
