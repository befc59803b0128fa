// Podcasts, music albums and audiobooks.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeList, maybeNumber, maybeText, text } from '../fieldTypes'
import {
  GenreSchema,
  ImagesSchema,
  PayPerViewSchema,
  PlacementSchema,
  SharedContentTypeShape,
  TagSchema,
  TranslationsSchema,
} from './shared'
import { AlbumsStreamSchema, AudiobookStreamSchema, PodcastsStreamSchema } from './streams'

/**
 * For single episodes and chapters. The collections get their own `translations` from
 * `SharedContentTypeShape`.
 */
const translations = z.optional(z.array(TranslationsSchema))

/**
 * Has no `streams`: the playable URLs are in the episodes, songs and chapters, and the strict
 * objects below reject the key on the collection itself.
 */
const collection = {
  ...SharedContentTypeShape,
  placement: PlacementSchema,
  payperview: z.optional(PayPerViewSchema),
}
/** Fields that an episode, a song and a chapter share. */
const unit = keys(text, '_id', 'name', 'producer', 'writer', 'duration')

/**
 * `moods` takes a list of anything, whereas `tags` and `genres` are checked down to their labels.
 * Of the fields added to `unit`, only `streams` is required.
 */
const PodcastEpisodeSchema = z.strictObject({
  ...unit,
  streams: PodcastsStreamSchema,
  ...keys(maybeText, 'date', 'guests'),
  /** `release_date` is in unix seconds. */
  ...keys(maybeNumber, 'release_date', 'number'),
  moods: maybeList,
  images: z.optional(ImagesSchema),
  translations,
  tags: z.optional(z.array(TagSchema)),
  genres: z.optional(z.array(GenreSchema)),
})

export const PodcastsSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Podcasts'),
  ...keys(maybeText, 'creator', 'tagline', 'release_period', 'average_length', 'language'),
  episodes: z.optional(z.array(PodcastEpisodeSchema)),
  ...keys(maybeList, 'moods', 'hosts'),
  pinned: maybeFlag,
})

/**
 * `images` may be null as well as missing here, unlike the images of an episode, so code that
 * reads a song's artwork has to expect both.
 */
const AlbumSongSchema = z.strictObject({
  ...unit,
  streams: AlbumsStreamSchema,
  number: maybeNumber,
  images: z.optional(z.nullable(ImagesSchema)),
})

export const AlbumsSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Albums'),
  artist: maybeText,
  songs: z.optional(z.array(AlbumSongSchema)),
})

/**
 * All five texts of `unit` are required, so a chapter without a `writer` fails to parse, while one
 * without `translations` passes.
 */
const AudiobookChapterSchema = z.strictObject({ ...unit, streams: AudiobookStreamSchema, translations })

export const AudiobooksSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Audiobooks'),
  ...keys(maybeText, 'author', 'tagline', 'release_period', 'average_length', 'language'),
  chapters: z.optional(z.array(AudiobookChapterSchema)),
})
