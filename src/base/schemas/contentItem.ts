// The content types of the catalogue, with their schemas and TypeScript types.
import type * as z from 'zod/mini'
import { PlaylistsSchema } from './cataloguePlaylist'
import { AlbumsSchema, AudiobooksSchema, PodcastsSchema } from './items/audio'
import { GamesSchema, RSSFeedsSchema } from './items/gamesAndFeeds'
import { CamsSchema, ChannelsSchema, RadiosSchema, RecordingsSchema } from './items/live'
import { CoursesSchema, MoviesSchema, SeriesSchema, ShortsSchema, VerticalsSchema } from './items/video'
import type { Received, StrictUnion } from './parse'

const schemas = {
  Movies: MoviesSchema,
  Series: SeriesSchema,
  Channels: ChannelsSchema,
  Radios: RadiosSchema,
  Cams: CamsSchema,
  Podcasts: PodcastsSchema,
  Albums: AlbumsSchema,
  Shorts: ShortsSchema,
  Verticals: VerticalsSchema,
  Courses: CoursesSchema,
  Games: GamesSchema,
  RSSFeeds: RSSFeedsSchema,
  Audiobooks: AudiobooksSchema,
  Recordings: RecordingsSchema,
  Playlists: PlaylistsSchema,
}

/** Has no prototype, because a type name from outside may be "constructor". */
export const SCHEMA_BY_CONTENT_TYPE: typeof schemas = Object.assign(Object.create(null), schemas)

export type ContentTypeName = keyof typeof schemas

/**
 * Describes the service's record of an item, a season or a unit: its streams are under `streamKey`, and its seasons or
 * units in the list `children.key`.
 */
export type RecordStructure = {
  streamKey?: string
  children?: { key: string; level: RecordStructure }
  dropsTrailers?: boolean
}

const level = (streamKey: string, childrenKey?: string): RecordStructure =>
  childrenKey ? { streamKey, children: { key: childrenKey, level: { streamKey } } } : { streamKey }

const episodes: RecordStructure = { streamKey: 'series', dropsTrailers: true }

export const RECORD_STRUCTURES: Record<ContentTypeName, RecordStructure | undefined> = {
  Movies: level('movies'),
  Series: {
    streamKey: 'series',
    children: { key: 'seasons', level: { children: { key: 'episodes', level: episodes } } },
  },
  Channels: level('channels'),
  Cams: level('cams'),
  Radios: level('radios'),
  Podcasts: level('podcasts', 'episodes'),
  Albums: level('albums', 'songs'),
  Shorts: level('shorts'),
  Verticals: level('shorts', 'contentItems'),
  Courses: level('courses', 'lessons'),
  Audiobooks: level('audiobooks', 'chapters'),
  // These types have no `streams`, or none that are divided by content type.
  Games: undefined,
  RSSFeeds: undefined,
  Playlists: undefined,
  Recordings: undefined,
}

type Items = { [Name in ContentTypeName]: Received<z.output<(typeof schemas)[Name]>> }
export type ContentItemOf<Name extends ContentTypeName> = StrictUnion<Items[Name], Items[ContentTypeName]>

/** A normalised catalogue item of any type. */
export type ContentItem = ContentItemOf<ContentTypeName>
