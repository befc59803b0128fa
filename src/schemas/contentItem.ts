// The fifteen types of catalogue items: the shape of each, and the types that readers use.
import type * as z from 'zod/mini'
import { PlaylistsSchema } from './cataloguePlaylist'
import { AlbumsSchema, AudiobooksSchema, PodcastsSchema } from './items/audio'
import { GamesSchema, RSSFeedsSchema } from './items/gamesAndFeeds'
import { CamsSchema, ChannelsSchema, RadiosSchema, RecordingsSchema } from './items/live'
import { CoursesSchema, MoviesSchema, SeriesSchema, ShortsSchema, VerticalsSchema } from './items/video'
import type { Readable, Received } from './parse'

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

type Items = { [Name in ContentTypeName]: Received<z.output<(typeof shapes)[Name]>> }
export type ContentItemOf<Name extends ContentTypeName> = Readable<Items[Name], Items[ContentTypeName]>

/** A normalised item; `_contentType` tells which. */
export type ContentItem = ContentItemOf<ContentTypeName>
