// Converts channels, films and series to entries of the television's home screen, whose API defines the numbers and the
// spelling of the fields.

import { deviceTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { WATCHED_THRESHOLD } from '../../../base/app/constants'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { appStore } from '../../../base/app/stores/appStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { isProgramEligibleForContinue } from '../../content/guide/continuePrograms'

const TileTypes = { MOVIE: 0, TV_SERIES: 1, CHANNEL: 6 } as const
const WatchNextType = { CONTINUE: 0, WATCHLIST: 3 } as const
const AspectRatios = { R_16_9: 0, R_1_1: 3, R_2_3: 4, MoviePoster: 5 } as const
const Availability = { FREE: 4 } as const

export type LaunchableType = 'Channels' | 'Movies' | 'Series'
type Images = NonNullable<ContentItem['images']>
type Shape = [name: keyof Images, ratio: number]

const KINDS: Record<LaunchableType, { tile: number; launch: string; shapes: Shape[] }> = {
  Channels: {
    tile: TileTypes.CHANNEL,
    launch: 'channelId',
    shapes: [
      ['square', AspectRatios.R_1_1],
      ['widescreen', AspectRatios.R_16_9],
      ['tile', AspectRatios.R_2_3],
    ],
  },
  Movies: {
    tile: TileTypes.MOVIE,
    launch: 'movieId',
    shapes: [
      ['poster', AspectRatios.MoviePoster],
      ['background', AspectRatios.R_16_9],
      ['logo', AspectRatios.R_1_1],
    ],
  },
  Series: {
    tile: TileTypes.TV_SERIES,
    launch: 'serieId',
    shapes: [
      ['widescreen', AspectRatios.R_16_9],
      ['logo', AspectRatios.R_1_1],
    ],
  },
}

/** Undefined for streams, which the home screen can't show. */
const imageUrlOf = (name: string | undefined, contentType: LaunchableType) =>
  name && !name.includes('m3u8') ? getCorrectStoragePrefix({ imageUrl: name, contentType }) : undefined

function posterOf({ images = {} }: ContentItem, type: LaunchableType) {
  const shape = KINDS[type].shapes.find(([name]) => images[name])
  return shape && { poster_art_uri: imageUrlOf(images[shape[0]], type), poster_art_aspect_ratio: shape[1] }
}

const logoOf = ({ images }: ContentItem, type: LaunchableType) => imageUrlOf(images?.logo || images?.square, type)

const textOf = (texts: { l?: string; t?: string }[] | undefined) =>
  findByLanguage(texts, appStore.getState().selectedLanguage)?.t

const genresOf = ({ genres }: ContentItem) =>
  (genres ?? [])
    .flatMap(genre => textOf(genre) ?? [])
    .slice(0, 3)
    .join(',') || undefined

const trailerOf = ({ streams }: ContentItem) => (streams as { trailer?: string } | undefined)?.trailer

const launchParametersOf = (type: LaunchableType, item: ContentItem, more?: object) =>
  JSON.stringify({ [KINDS[type].launch]: item._id, ...more })

const entryOf = (type: LaunchableType, item: ContentItem) => ({
  title: item.name,
  type: KINDS[type].tile,
  paramsToActivity: launchParametersOf(type, item),
  ...posterOf(item, type),
})

/** An entry in the application's own row on the home screen. */
export function toTvHomeScreenTile(type: LaunchableType, item: ContentItem) {
  if (type === 'Channels') return { ...entryOf(type, item), live: true }
  return {
    ...entryOf(type, item),
    ...(type === 'Movies' && { short_description: textOf(item.translations), author: item.writers }),
    preview_video_uri: trailerOf(item),
    genre: genresOf(item),
    logo_uri: logoOf(item, type),
  }
}

/** An entry for home screens where the application can't have a row of its own. */
export const toTvHomeScreenCard = (type: LaunchableType, item: ContentItem) => ({
  title: item.name,
  image: posterOf(item, type)?.poster_art_uri,
  description: type === 'Movies' ? textOf(item.translations) : type === 'Channels' ? '' : undefined,
  paramsToActivity: launchParametersOf(type, item),
})

const MIN_SECONDS = 120
const MIN_SHARE = 0.03

/**
 * The home screen's entry to continue a film, or to start one from the watchlist. Undefined if the film was barely
 * started, or is finished.
 */
export function generateWatchNextMovieProps(item: ContentItem, { progress }: WatchingEntry) {
  const [duration, position] = [Number(progress?.duration ?? 0), Number(progress?.position ?? 0)]
  const share = position / duration
  const wasBegun = duration > 0 && position > 0
  if (wasBegun && !(position > MIN_SECONDS && share > MIN_SHARE && share < WATCHED_THRESHOLD)) return undefined
  return {
    ...entryOf('Movies', item),
    paramsToActivity: launchParametersOf('Movies', item, { position }),
    watch_next_type: wasBegun ? WatchNextType.CONTINUE : WatchNextType.WATCHLIST,
    genre: genresOf(item),
    short_description: textOf(item.translations),
    availability: Availability.FREE,
    preview_video_uri: trailerOf(item),
    logo_uri: logoOf(item, 'Movies'),
    ...(wasBegun && {
      duration_milis: duration * 1000,
      last_playback_position_millis: position * 1000,
      last_engagement_time_utc_millis: deviceTimeMs(),
    }),
  }
}

export function generateWatchNextSerieProps(item: ContentItem, { children }: WatchingEntry) {
  const last = children?.at(-1)
  return {
    ...entryOf('Series', item),
    paramsToActivity: launchParametersOf('Series', item, { episode: last?._id }),
    watch_next_type: last ? WatchNextType.CONTINUE : WatchNextType.WATCHLIST,
    preview_video_uri: trailerOf(item),
    last_engagement_time_utc_millis: deviceTimeMs(),
    ...(last && {
      episode_display_number: `${last.childIndex}`,
      season_display_number: `${last.subChildIndex}`,
    }),
    logo_uri: logoOf(item, 'Series'),
  }
}

type WatchedProgram = NonNullable<WatchingEntry['programs']>[number]

/**
 * The home screen's entry to continue a programme. Undefined if it was barely started, is finished, or can't be
 * continued.
 */
export function generateWatchNextChannelProps(channel: ContentItem, program: WatchedProgram) {
  const [duration, position] = [Number(program.duration ?? 0), Number(program.position ?? 0)]
  const share = position / duration
  if (!(duration > 0) || position < MIN_SECONDS || share < MIN_SHARE || share >= WATCHED_THRESHOLD) return undefined
  if (!isProgramEligibleForContinue({ program, channel })) return undefined
  const [start, end] = [Number(program.s), Number(program.e)]
  const now = serviceTimeSeconds()
  const [image, ratio] = program.m ? [program.m, AspectRatios.R_16_9] : [program.r, AspectRatios.MoviePoster]
  return {
    ...entryOf('Channels', channel),
    title: program.n,
    paramsToActivity: launchParametersOf('Channels', channel, { program: { ...program, i: program._id } }),
    ...(image && { poster_art_uri: imageUrlOf(image, 'Channels'), poster_art_aspect_ratio: ratio }),
    watch_next_type: WatchNextType.CONTINUE,
    last_engagement_time_utc_millis: deviceTimeMs(),
    ...(start < now && now < end && { start_time_utc_millis: start * 1000, end_time_utc_millis: end * 1000 }),
    logo_uri: imageUrlOf(program.l, 'Channels') ?? logoOf(channel, 'Channels'),
  }
}
