// Films, series, shorts, vertical reels and courses.
import * as z from 'zod/mini'
import { keys } from '../parse'
import {
  ActorsSchema,
  AdsSchema,
  GenreSchema,
  ImagesSchema,
  PayPerViewSchema,
  PlacementSchema,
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

const text = z.string()
const optionalText = z.optional(text)
const optionalNumber = z.optional(z.number())
const translations = z.optional(z.array(TranslationsSchema))

const sold = { ads: z.optional(AdsSchema), payperview: z.optional(PayPerViewSchema) }

export const MoviesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...sold,
  _contentType: z.literal('Movies'),
  placement: PlacementSchema,
  /** `runtime` is in minutes, `duration` in seconds or "1:30:00". */
  ...keys(optionalText, 'released', 'runtime', 'duration', 'language', 'studio', 'writers'),
  rating: optionalNumber,
  actors: z.optional(z.array(ActorsSchema)),
  streams: z.optional(MoviesStreamSchema),
})

export const SeriesEpisodeSchema = z.strictObject({
  ...keys(text, '_id', 'name', 'duration'),
  number: optionalNumber,
  streams: SeriesEpisodeStreamSchema,
  images: ImagesSchema,
  translations,
})

export const SeriesSeasonSchema = z.strictObject({
  ...keys(text, '_id', 'series', 'name', 'rating', 'language', 'studio'),
  released: z.nullable(text),
  number: optionalNumber,
  episodes: z.array(SeriesEpisodeSchema),
  actors: z.array(ActorsSchema),
  images: ImagesSchema,
  tags: z.optional(z.array(TagSchema)),
  placement: z.optional(PlacementSchema),
  releaseschedule: z.optional(z.record(z.string(), z.unknown())),
  translations,
  genres: z.optional(z.array(GenreSchema)),
})

export const SeriesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...sold,
  _contentType: z.literal('Series'),
  placement: PlacementSchema,
  total_seasons: optionalNumber,
  streams: z.optional(SeriesStreamSchema),
  seasons: z.optional(z.array(SeriesSeasonSchema)),
})

export const ShortsSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...sold,
  _contentType: z.literal('Shorts'),
  placement: PlacementSchema,
  ...keys(optionalText, 'duration', 'studio'),
  streams: z.optional(ShortsStreamSchema),
})

export const VerticalsContentItemSchema = z.object({
  ...keys(text, '_id', 'name'),
  number: z.number(),
  duration: optionalText,
  streams: VerticalsStreamSchema,
  translations,
  tags: z.optional(z.array(TagSchema)),
  images: z.optional(ImagesSchema),
})

export const VerticalsSchema = z.object({
  ...SharedContentTypeShape,
  ...sold,
  _contentType: z.literal('Verticals'),
  placement: PlacementSchema,
  /** Without it, more than one content item makes a series. */
  type: z.optional(z.enum(['series', 'short'])),
  duration: optionalText,
  contentItems: z.optional(z.array(VerticalsContentItemSchema)),
})

export const CourseLessonSchema = z.strictObject({
  ...keys(text, '_id', 'name', 'duration'),
  number: z.number(),
  streams: CoursesStreamSchema,
  images: ImagesSchema,
  translations,
})

export const CoursesSchema = z.strictObject({
  ...SharedContentTypeShape,
  ...sold,
  _contentType: z.literal('Courses'),
  placement: z.optional(PlacementSchema),
  released: optionalNumber,
  ...keys(optionalText, 'language', 'difficulty'),
  teachers: z.optional(z.unknown()),
  lessons: z.optional(z.array(CourseLessonSchema)),
  /** The lessons have the streams; this adds to their addresses. */
  streams: z.optional(z.looseObject({ params: z.optional(StreamParamsSchema) })),
})
