/*
 * Describes two kinds of catalogue item without streams: games, with three required texts of their
 * own, and feeds, with a `url` and one of five types.
 */
import * as z from 'zod/mini'
import { keys, maybeAnything, text } from '../fieldTypes'
import { PlacementSchema, SharedContentTypeShape } from './shared'

export const GamesSchema = z.strictObject({
  ...SharedContentTypeShape,
  _contentType: z.literal('Games'),
  placement: PlacementSchema,
  ...keys(text, 'game_id', 'game_slug', 'game_affiliate'),
})

/**
 * `parental` comes after the spread, so it replaces the shared schema and accepts a value of any
 * form.
 */
export const RSSFeedsSchema = z.strictObject({
  ...SharedContentTypeShape,
  _contentType: z.literal('RSSFeeds'),
  parental: maybeAnything,
  url: text,
  type: z.enum(['Podcast', 'Audio', 'Video', 'News', 'Mixed']),
})
