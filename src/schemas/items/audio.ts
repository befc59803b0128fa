// Podcasts, music albums and audiobooks.
import * as z from 'zod/mini'
import { keys } from '../parse'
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

const text = z.string()
const optionalText = z.optional(text)
const optionalNumber = z.optional(z.number())
const translations = z.optional(z.array(TranslationsSchema))
const anyList = z.optional(z.array(z.unknown()))

const collection = {
  ...SharedContentTypeShape,
  placement: PlacementSchema,
  payperview: z.optional(PayPerViewSchema),
}
/** What an episode, a song and a chapter share. */
const part = keys(text, '_id', 'name', 'producer', 'writer', 'duration')

export const PodcastEpisodeSchema = z.strictObject({
  ...part,
  streams: PodcastsStreamSchema,
  ...keys(optionalText, 'date', 'guests'),
  /** `release_date` is in unix seconds. */
  ...keys(optionalNumber, 'release_date', 'number'),
  moods: anyList,
  images: z.optional(ImagesSchema),
  translations,
  tags: z.optional(z.array(TagSchema)),
  genres: z.optional(z.array(GenreSchema)),
})

export const PodcastsSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Podcasts'),
  ...keys(optionalText, 'creator', 'tagline', 'release_period', 'average_length', 'language'),
  episodes: z.optional(z.array(PodcastEpisodeSchema)),
  ...keys(anyList, 'moods', 'hosts'),
  pinned: z.optional(z.boolean()),
})

export const AlbumSongSchema = z.strictObject({
  ...part,
  streams: AlbumsStreamSchema,
  number: optionalNumber,
  images: z.optional(z.nullable(ImagesSchema)),
})

export const AlbumsSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Albums'),
  artist: optionalText,
  songs: z.optional(z.array(AlbumSongSchema)),
})

export const AudiobookChapterSchema = z.strictObject({ ...part, streams: AudiobookStreamSchema, translations })

export const AudiobooksSchema = z.strictObject({
  ...collection,
  _contentType: z.literal('Audiobooks'),
  ...keys(optionalText, 'author', 'tagline', 'release_period', 'average_length', 'language'),
  chapters: z.optional(z.array(AudiobookChapterSchema)),
})
