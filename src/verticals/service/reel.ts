// A reel is an upright video of one or more episodes; the feed shows one reel a cell.
import type { ContentItem, ContentItemOf } from '../../schemas/contentItem'

export type Reel = ContentItemOf<'Verticals'>
export type ReelEpisode = NonNullable<Reel['contentItems']>[number]

export type VerticalsType = 'single' | 'series'

/** "feed" goes on with the ranked catalogue, "single" plays the start item alone. */
export type ReelsPlayMode = 'feed' | 'single'

export type ReelsFeedItem = {
  /** With its details, once they have arrived. */
  container: Reel
  /** What the cell may play: without a connection only what is downloaded. */
  episodes: readonly ReelEpisode[]
  /** The reel's id, "#" and its place in the feed, so one reel may have several cells. */
  key: string
  /** Nothing to play has come. Details that couldn't be fetched are tried again when the viewer comes near. */
  hasFailed: boolean
}

export function getVerticalsType({ type, contentItems }: Partial<ContentItem>): VerticalsType {
  if (type === 'series') return 'series'
  if (type === 'short') return 'single'
  return (contentItems?.length ?? 0) > 1 ? 'series' : 'single'
}
