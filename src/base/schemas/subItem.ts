// Children of catalogue items that are listed like items: an episode, a season, a lesson, a song.
import * as z from 'zod/mini'
import { keys, maybeNumber, maybeText, text } from './fieldTypes'
import { ImagesSchema } from './items/shared'
import type { StrictUnion } from './parse'

const shapeOf = <const Type extends string>(type: Type) => ({
  _contentType: z.literal(type),
  _id: text,
  ...keys(maybeText, 'name', 'duration'),
  number: maybeNumber,
  /** The parent of a series' episode is its season. */
  ...keys(maybeText, 'parent_id', 'parent_type', 'parent_name'),
  images: z.optional(ImagesSchema),
})

export const SUB_ITEM_SCHEMAS = {
  SeriesEpisode: z.object({
    ...shapeOf('SeriesEpisode'),
    season_number: maybeNumber,
    /** The grandparent is the series. */
    ...keys(maybeText, 'grandparent_id', 'grandparent_type', 'grandparent_name'),
  }),
  Season: z.object(shapeOf('Season')),
  PodcastEpisode: z.object(shapeOf('PodcastEpisode')),
  CourseLesson: z.object(shapeOf('CourseLesson')),
  AlbumSong: z.object({ ...shapeOf('AlbumSong'), artist: maybeText }),
}

export type SubItemType = keyof typeof SUB_ITEM_SCHEMAS

/** `_contentType` names the type. */
export type SubItem = StrictUnion<z.output<(typeof SUB_ITEM_SCHEMAS)[SubItemType]>>

export const isSubItemData = (value: { _contentType?: unknown } | null | undefined): value is SubItem =>
  typeof value?._contentType === 'string' && Object.hasOwn(SUB_ITEM_SCHEMAS, value._contentType)
