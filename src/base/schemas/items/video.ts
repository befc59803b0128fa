// Films, series, shorts, vertical reels and courses.
import * as z from 'zod/mini'
import { keys, maybeAnything, maybeNumber, maybeText, number, text } from '../fieldTypes'
import {
  ActorsSchema,
  AdsSchema,
  GenreSchema,
  ImagesSchema,
  PayPerViewSchema,
  PlacementSchema,
  ReleaseScheduleSchema,
  SharedContentTypeShape,
  TagSchema,
  TranslationsSchema,
} from './shared'
import {
  CoursesStreamSchema,
  MoviesStreamSchema,
  SeriesEpisodeStreamSchema,
  SeriesStreamSchema,
  ShortsStreamSchema,
  StreamParamsSchema,
  VerticalsStreamSchema,
} from './streams'

/**
 * For seasons, episodes, reels and lessons. The items themselves get `translations` from
 * `SharedContentTypeShape`.
 */
const translations = z.optional(z.array(TranslationsSchema))

/**
 * Spread into the items but not into their seasons, episodes or lessons, so a price or an
 * advertising record is only valid on the whole item.
 */
const monetisation = { ads: z.optional(AdsSchema), payperview: z.optional(PayPerViewSchema) }

/**
 * `normalizeContentItem` leaves out a `released`, `runtime` or `rating` of 0, so these three have
 * to stay optional for a film with such a value to parse.
 */
export const MoviesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...monetisation,
  _contentType: z.literal('Movies'),
  placement: PlacementSchema,
  /** `runtime` is in minutes, `duration` in seconds or "1:30:00". */
  ...keys(maybeText, 'released', 'runtime', 'duration', 'language', 'studio', 'writers'),
  rating: maybeNumber,
  actors: z.optional(z.array(ActorsSchema)),
  streams: z.optional(MoviesStreamSchema),
})

/**
 * The stream schema of an episode has no trailer keys and is strict, so trailers have to be
 * removed from an episode's streams before parsing.
 */
const SeriesEpisodeSchema = z.strictObject({
  ...keys(text, '_id', 'name', 'duration'),
  number: maybeNumber,
  streams: SeriesEpisodeStreamSchema,
  images: ImagesSchema,
  translations,
})

/**
 * Lists its fields itself instead of spreading `SharedContentTypeShape`, so a field added there
 * doesn't reach seasons. `released` may be null but not missing, and is a text: a year received as
 * 2019 becomes "2019".
 */
const SeriesSeasonSchema = z.strictObject({
  ...keys(text, '_id', 'series', 'name', 'rating', 'language', 'studio'),
  released: z.nullable(text),
  number: maybeNumber,
  episodes: z.array(SeriesEpisodeSchema),
  actors: z.array(ActorsSchema),
  images: ImagesSchema,
  tags: z.optional(z.array(TagSchema)),
  placement: z.optional(PlacementSchema),
  ...keys(z.optional(ReleaseScheduleSchema), 'releaseschedule', 'releaseschedules'),
  translations,
  genres: z.optional(z.array(GenreSchema)),
})

/**
 * The `streams` of a series can only hold trailers. The playable URLs are in the episodes of its
 * seasons.
 */
export const SeriesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...monetisation,
  _contentType: z.literal('Series'),
  placement: PlacementSchema,
  total_seasons: maybeNumber,
  streams: z.optional(SeriesStreamSchema),
  seasons: z.optional(z.array(SeriesSeasonSchema)),
})

export const ShortsSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...monetisation,
  _contentType: z.literal('Shorts'),
  placement: PlacementSchema,
  ...keys(maybeText, 'duration', 'studio'),
  streams: z.optional(ShortsStreamSchema),
})

/**
 * `z.object` drops unknown keys when it parses, where `z.strictObject` would fail.
 * `normalizeContentItem` relies on this to clean up reels.
 */
const VerticalsContentItemSchema = z.object({
  ...keys(text, '_id', 'name'),
  number: number,
  duration: maybeText,
  streams: VerticalsStreamSchema,
  translations,
  tags: z.optional(z.array(TagSchema)),
  images: z.optional(ImagesSchema),
})

/**
 * Not strict for the same reason: parsing removes a key such as `streams`, which isn't listed
 * here. If the parse fails, `normalizeContentItem` keeps the coerced item with its unknown keys.
 */
export const VerticalsSchema = z.object({
  ...SharedContentTypeShape,
  ...monetisation,
  _contentType: z.literal('Verticals'),
  placement: PlacementSchema,
  /** If missing, an item with more than one content item is a series. */
  type: z.optional(z.enum(['series', 'short'])),
  duration: maybeText,
  contentItems: z.optional(z.array(VerticalsContentItemSchema)),
})

/**
 * `number` is required here, unlike the number of a series episode.
 */
const CourseLessonSchema = z.strictObject({
  ...keys(text, '_id', 'name', 'duration'),
  number: number,
  streams: CoursesStreamSchema,
  images: ImagesSchema,
  translations,
})

/**
 * `placement` is optional only for courses, and `released` is a number where a film has a text.
 * `streams` is a loose object, so keys besides `params` are kept and don't make the parse fail.
 */
export const CoursesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...monetisation,
  _contentType: z.literal('Courses'),
  placement: z.optional(PlacementSchema),
  released: maybeNumber,
  ...keys(maybeText, 'language', 'difficulty'),
  teachers: maybeAnything,
  lessons: z.optional(z.array(CourseLessonSchema)),
  /** The streams themselves are in the lessons. */
  streams: z.optional(z.looseObject({ params: z.optional(StreamParamsSchema) })),
})
