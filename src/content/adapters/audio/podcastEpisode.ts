// What the details page of a podcast's episode shows.
import { pickImage } from '../../../app/items/pickImage'
import type { ContentItem } from '../../../schemas/contentItem'
import type { WatchingEntry } from '../../../schemas/watchings'
import { findChild } from '../../playback/watchingEntries'
import type { PodcastEpisode } from './podcastAdapter'

export type EpisodeRequest = {
  /** What the navigation state holds. */
  navItem?: ContentItem | null
  navEpisode?: PodcastEpisode | null
  navEpisodeIndex: number
  /** What the route says. The index counts in the episodes as they were delivered. */
  contentId?: string
  episodeIndex?: number | string
  fetchShow(): Promise<ContentItem | undefined>
}

export type ResolvedEpisode =
  | { status: 'ok'; show: ContentItem; episode: PodcastEpisode; episodeIndex: number; fromFetch: boolean }
  | { status: 'no-episode'; show: ContentItem }
  | { status: 'failed' }

/**
 * Prefers what the navigation state holds and fetches only if that is another show, lacks the
 * episode or has a different index from the route's. It doesn't reject when the fetch does: that
 * becomes `failed`, the same as a show that isn't there.
 */
export async function resolvePodcastEpisode(request: EpisodeRequest): Promise<ResolvedEpisode> {
  const { navItem, navEpisode, navEpisodeIndex, contentId } = request
  if (!contentId) return { status: 'failed' }
  const asked = request.episodeIndex === undefined ? undefined : Number(request.episodeIndex)
  // A route index may be text: '2' against 0 in the state names another episode and leads to a
  // fetch. One that is negative or no whole number, such as 'x', doesn't count against the state's
  // episode.
  const namesAnother = asked !== undefined && Number.isInteger(asked) && asked >= 0 && asked !== navEpisodeIndex
  if (navItem?._id === contentId && navEpisode && !namesAnother) {
    return { status: 'ok', show: navItem, episode: navEpisode, episodeIndex: navEpisodeIndex, fromFetch: false }
  }
  const show = await request.fetchShow().catch(() => undefined)
  if (!show) return { status: 'failed' }
  // Only a missing index becomes 0. 'x' is NaN by now, finds nothing and ends as `no-episode`.
  const episodeIndex = asked ?? 0
  const episode = show.episodes?.[episodeIndex]
  return episode ? { status: 'ok', show, episode, episodeIndex, fromFetch: true } : { status: 'no-episode', show }
}

/** The show, with the episode's name, texts and pictures. */
export function buildPodcastEpisodeDetailsItem(show: ContentItem, episode: PodcastEpisode): ContentItem {
  // Price and streams are the show's own. Left in, its trailer would appear as that of an episode
  // that has none.
  const { payperview: _price, streams: _streams, ...kept } = show
  // An empty list counts as missing, so the show's takes its place.
  const listOf = (key: 'translations' | 'tags' | 'genres') => (episode[key]?.length ? episode[key] : show[key])
  const [own, its] = [episode.images ?? {}, show.images ?? {}]
  const { trailer, trailer_apple } = episode.streams ?? {}
  // The item goes by the episode's id, though all that is kept besides comes from the show. Of the
  // episode's streams only the trailers are passed on.
  return {
    ...kept,
    _id: episode._id,
    name: episode.name,
    translations: listOf('translations'),
    tags: listOf('tags'),
    genres: listOf('genres'),
    ...(episode.streams && { streams: { trailer, trailer_apple } }),
    images: {
      background: pickImage(own.background),
      widescreen: pickImage(
        own.widescreen,
        own.square,
        own.poster,
        its.background,
        its.widescreen,
        its.square,
        its.poster,
      ),
      poster: pickImage(own.poster, its.poster),
      square: '',
      logo: '',
      tile: '',
    },
  } as ContentItem
}

/** Seconds. Nothing for an episode that wasn't begun. */
export function getEpisodeResumeProgress(entry: WatchingEntry | undefined, episodeId: string | undefined) {
  const child = episodeId && entry?.kind === 'children' ? findChild(entry, episodeId) : undefined
  const [position, duration] = [Number(child?.position), Number(child?.duration)]
  // A missing value is NaN here, and NaN > 0 is false, so one check covers no entry, no child and
  // a position of 0. A position of 90 in 1800 is given as it is.
  return position > 0 && duration > 0 ? { position, duration } : undefined
}
