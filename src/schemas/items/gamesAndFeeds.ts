import * as z from 'zod/mini'
import { keys } from '../parse'
import { PlacementSchema, SharedContentTypeShape } from './shared'

export const GamesSchema = z.strictObject({
  ...SharedContentTypeShape,
  _contentType: z.literal('Games'),
  placement: PlacementSchema,
  ...keys(z.string(), 'game_id', 'game_slug', 'game_affiliate'),
})

export const RSSFeedsSchema = z.strictObject({
  ...SharedContentTypeShape,
  _contentType: z.literal('RSSFeeds'),
  parental: z.optional(z.unknown()),
  url: z.string(),
  type: z.enum(['Podcast', 'Audio', 'Video', 'News', 'Mixed']),
})
