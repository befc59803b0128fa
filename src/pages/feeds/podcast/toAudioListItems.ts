/*
 * Adds the field names that audio lists read to each feed episode, with `images` set only when the
 * episode has a thumbnail.
 */
import type { FeedEpisode } from '../../../services/feeds/feed'

/** An episode with the fields that audio lists need. */
export type FeedAudioListItem = FeedEpisode & { _id: string; name: string; images?: { widescreen: string } }

export const toAudioListItems = (episodes: readonly FeedEpisode[] = []): FeedAudioListItem[] =>
  episodes.map(episode => ({
    ...episode,
    _id: episode.uid,
    name: episode.title,
    ...(episode.thumbnail && { images: { widescreen: episode.thumbnail } }),
  }))
