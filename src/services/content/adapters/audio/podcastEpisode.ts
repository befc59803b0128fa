// Finds the episode for the details page of a podcast episode, and builds the item that the page shows.
import { pickImage } from '../../../../base/app/items/pickImage'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../../base/schemas/watchings'
import { findChild } from '../../playback/watchingEntries'
import type { PodcastEpisode } from './podcastAdapter'

export type EpisodeRequest = {
  navItem?: ContentItem | null
  navEpisode?: PodcastEpisode | null
  navEpisodeIndex: number
  /** The id of the show, from the route. */
  contentId?: string
  /** The index of the episode in the show, from the route. */
  episodeIndex?: number | string
  fetchShow(): Promise<ContentItem | undefined>
}

export type ResolvedEpisode =
  | { status: 'ok'; show: ContentItem; episode: PodcastEpisode; episodeIndex: number }
  | { status: 'no-episode'; show: ContentItem }
  | { status: 'failed' }

export async function resolvePodcastEpisode(request: EpisodeRequest): Promise<ResolvedEpisode> {
  const { navItem, navEpisode, navEpisodeIndex, contentId } = request
  if (!contentId) return { status: 'failed' }
  const requestedIndex = request.episodeIndex === undefined ? undefined : Number(request.episodeIndex)
  const isOtherEpisode =
    requestedIndex !== undefined &&
    Number.isInteger(requestedIndex) &&
    requestedIndex >= 0 &&
    requestedIndex !== navEpisodeIndex
  if (navItem?._id === contentId && navEpisode && !isOtherEpisode) {
    return { status: 'ok', show: navItem, episode: navEpisode, episodeIndex: navEpisodeIndex }
  }
  const show = await request.fetchShow().catch(() => undefined)
  if (!show) return { status: 'failed' }
  const episodeIndex = requestedIndex ?? 0
  const episode = show.episodes?.[episodeIndex]
  return episode ? { status: 'ok', show, episode, episodeIndex } : { status: 'no-episode', show }
}

/** The show's item with the id, name and other details of the episode, and without a price. */
export function buildPodcastEpisodeDetailsItem(show: ContentItem, episode: PodcastEpisode): ContentItem {
  const { payperview: _price, streams: _streams, ...showFields } = show
  const listOf = (key: 'translations' | 'tags' | 'genres') => (episode[key]?.length ? episode[key] : show[key])
  const [episodeImages, showImages] = [episode.images ?? {}, show.images ?? {}]
  const { trailer, trailer_apple } = episode.streams ?? {}
  return {
    ...showFields,
    _id: episode._id,
    name: episode.name,
    translations: listOf('translations'),
    tags: listOf('tags'),
    genres: listOf('genres'),
    ...(episode.streams && { streams: { trailer, trailer_apple } }),
    images: {
      background: pickImage(episodeImages.background),
      widescreen: pickImage(
        episodeImages.widescreen,
        episodeImages.square,
        episodeImages.poster,
        showImages.background,
        showImages.widescreen,
        showImages.square,
        showImages.poster,
      ),
      poster: pickImage(episodeImages.poster, showImages.poster),
      square: '',
      logo: '',
      tile: '',
    },
  } as ContentItem
}

/** The position and duration of an episode in seconds. Undefined if either is missing or 0. */
export function getEpisodeResumeProgress(entry: WatchingEntry | undefined, episodeId: string | undefined) {
  const child = episodeId && entry?.kind === 'children' ? findChild(entry, episodeId) : undefined
  const [position, duration] = [Number(child?.position), Number(child?.duration)]
  return position > 0 && duration > 0 ? { position, duration } : undefined
}
