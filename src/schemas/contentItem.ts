// The fifteen types of catalogue items: the shape of each, and the types that readers use.
import type * as z from 'zod/mini'
import { PlaylistsSchema } from './cataloguePlaylist'
import { AlbumsSchema, AudiobooksSchema, PodcastsSchema } from './items/audio'
import { GamesSchema, RSSFeedsSchema } from './items/gamesAndFeeds'
import { CamsSchema, ChannelsSchema, RadiosSchema, RecordingsSchema } from './items/live'
import { CoursesSchema, MoviesSchema, SeriesSchema, ShortsSchema, VerticalsSchema } from './items/video'
import type { Received, StrictUnion } from './parse'

const shapes = {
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

/** Without a prototype: type names come from outside, and "constructor" has no shape. */
export const SCHEMA_BY_CONTENT_TYPE: typeof shapes = Object.assign(Object.create(null), shapes)

export type ContentTypeName = keyof typeof shapes

/** What the service's records of a title, a season or a part hold: streams in blocks by type, and a list of parts. */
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
  // These have no streams of their own.
  Games: undefined,
  RSSFeeds: undefined,
  Playlists: undefined,
  Recordings: undefined,
}

type Items = { [Name in ContentTypeName]: Received<z.output<(typeof shapes)[Name]>> }
export type ContentItemOf<Name extends ContentTypeName> = StrictUnion<Items[Name], Items[ContentTypeName]>

/** A normalised item; `_contentType` tells which. */
export type ContentItem = ContentItemOf<ContentTypeName>
