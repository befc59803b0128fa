// The streams of catalogue items, and their options.
import * as z from 'zod/mini'
import { flag, keys, maybeAnything, maybeFlag, maybeText, text } from '../fieldTypes'
import { TranslationsSchema } from './shared'

/** A side-loaded WebVTT track. */
const ExternalSubtitleSchema = z.strictObject(keys(text, 'language', 'url', 'iso2'))

/**
 * A section that the viewer can skip, from `start_seconds` to `end_seconds`. `translations` is the button's label by
 * language.
 */
const SkipSchema = z.looseObject({ translations: z.optional(z.array(TranslationsSchema)) })

/** Live stream URLs by platform family. */
const StreamUrlsSchema = z.strictObject(keys(text, 'ios_tvos', 'tizen_webos', 'standard_url'))

const tracks = z.optional(z.array(ExternalSubtitleSchema))
const sideLoaded = { external_subtitles: tracks, external_closedcaptions: tracks }
const downloads = { allow_downloads: flag, expiration_downloads: text }
const skip = z.optional(z.array(SkipSchema))

/** A film from an external video service, which returns the stream's URL on request. */
const ExternalSourceSchema = z.strictObject({
  ...keys(text, 'api', 'pk', 'aci', 'type', 'id'),
  headers: z.array(z.unknown()),
})

export const MoviesStreamSchema = z.strictObject({
  ...keys(text, 'url', 'thumbnails', 'trailer'),
  ...keys(maybeText, '_id', 'url_apple', 'trailer_apple', 'deeplink'),
  ...sideLoaded,
  ...downloads,
  skip,
  external: z.optional(ExternalSourceSchema),
})

export const SeriesStreamSchema = z.strictObject(keys(maybeText, 'trailer', 'trailer_apple'))

export const SeriesEpisodeStreamSchema = z.strictObject({
  url: text,
  ...keys(maybeText, 'url_apple', 'thumbnails'),
  ...sideLoaded,
  ...downloads,
  skip,
})

export const ShortsStreamSchema = z.strictObject({ url: text, url_apple: maybeText, ...sideLoaded, ...downloads })

export const VerticalsStreamSchema = z.strictObject({
  url: text,
  url_apple: maybeText,
  external_subtitles: tracks,
  ...downloads,
})

export const CoursesStreamSchema = z.strictObject({
  url: text,
  ...keys(maybeText, 'url_apple', 'thumbnails', 'deeplink'),
  ...sideLoaded,
  ...downloads,
})

export const PodcastsStreamSchema = z.strictObject({
  ...keys(text, 'url', 'deeplink'),
  ...keys(maybeText, 'thumbnails', 'trailer', 'trailer_apple', 'video_url', 'video_url_apple'),
  ...sideLoaded,
  ...downloads,
  hasVideo: maybeFlag,
})

export const AudiobookStreamSchema = z.strictObject({ url: text, ...downloads, deeplink: maybeAnything })

export const AlbumsStreamSchema = z.strictObject({
  url: text,
  allow_downloads: maybeFlag,
  expiration_downloads: maybeText,
})

/** Query parameters for the stream URLs of previews. */
export const StreamParamsSchema = z.strictObject({
  name: text,
  params: z.array(z.strictObject({ ...keys(text, 'name', 'type'), value: maybeText })).check(z.length(1)),
})

export const ChannelsStreamSchema = z.strictObject({
  urls: StreamUrlsSchema,
  lowLatencyEnabled: z.optional(z.union([flag, text])),
  params: z.optional(StreamParamsSchema),
})
export const CamsStreamSchema = z.strictObject({ urls: StreamUrlsSchema })
export const RadiosStreamSchema = CamsStreamSchema
