import { displayItemNumber } from '../../base/app/items/itemNumbers'
import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { childList, toStorableProgress } from '../content/playback/watchingEntries'
import type { Reel, ReelEpisode } from './reel'

type Episode = ReelEpisode | null | undefined

/** Seconds before an episode's end from which the next one is announced. */
const NEXT_UP_CARD_THRESHOLD_S = 5

/** Whether the reel has several episodes, including those that can't play offline. */
export const isSeries = ({ contentItems = [] }: Reel): boolean => contentItems.length > 1

const getEpisodeImage = ({ images }: Reel, episode: Episode): string | undefined =>
  episode?.images?.widescreen ||
  episode?.images?.poster ||
  images?.poster ||
  images?.widescreen ||
  images?.background ||
  undefined

export function getEpisodeImageUrl(reel: Reel, episode: Episode, size: { width: number; height: number }): string {
  const imageUrl = getEpisodeImage(reel, episode)
  return imageUrl ? getCorrectStoragePrefix({ imageUrl, ...size, contentType: 'Verticals' }) : ''
}

export const getEpisodeTitle = (reel: Reel, episode: Episode): string => episode?.name || (reel.name ?? '')

/** An episode without a number gets its position in the reel. */
export const getEpisodeNumber = ({ contentItems = [] }: Reel, episode: ReelEpisode) =>
  displayItemNumber(episode.number, contentItems.indexOf(episode))

/** For example "E2 - The Second Cup". */
export const getEpisodeHeading = (reel: Reel, episode: ReelEpisode): string =>
  [`E${getEpisodeNumber(reel, episode)}`, episode.name].filter(Boolean).join(' - ')

/** The reel under the episode's name and id. */
export const getEpisodeShareTarget = (reel: Reel, episode: Episode): Reel =>
  episode ? { ...reel, name: episode.name, _id: episode._id } : reel

export const getEpisodeTranslations = (reel: Reel, episode: Episode) =>
  episode?.translations?.length ? episode.translations : reel.translations

export const getEpisodeTags = (reel: Reel, episode: Episode) => (episode?.tags?.length ? episode.tags : reel.tags)

/** Whether the next episode should be announced. */
export function isWithinNextUpWindow(
  reel: Reel,
  episodes: readonly ReelEpisode[],
  index: number,
  position: number,
  duration: number,
): boolean {
  const remaining = duration - position
  const hasNext = isSeries(reel) && index + 1 < episodes.length
  return hasNext && duration > 0 && remaining > 0 && remaining <= NEXT_UP_CARD_THRESHOLD_S
}

export type EpisodeProgress = { position: number; duration: number }

/** The progress of the episodes, by their numbers. */
export function buildEpisodeProgressMap(entry: WatchingEntry | undefined): Map<number, EpisodeProgress> {
  const episodes = childList(entry).map(child => [Number(child.childIndex), toStorableProgress(child)] as const)
  return new Map(episodes.filter(([, { duration }]) => duration > 0))
}

/** From 0 to 1. */
export function computeProgressFraction(progress: EpisodeProgress | undefined): number {
  if (!progress || !(progress.duration > 0)) return 0
  return Math.min(Math.max(progress.position / progress.duration, 0), 1)
}
