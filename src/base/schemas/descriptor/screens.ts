// A screen: its lists of elements, its background and its trailer rule.
import * as z from 'zod/mini'
import { keys, maybeText, text } from '../fieldTypes'
import type { Received } from '../parse'
import { ScreenContentArraySchema, ScreenHeroArraySchema } from './entries'
import { HeaderSchema } from './header'
import { TrailerSchema } from './styling'

/**
 * Names must match exactly, and similar ones are separate values: "Playlist Details" and
 * "Playlists Details" both pass. There is no empty value, so a screen without a type fails.
 */
const ScreenTypeSchema = z.enum([
  'Home',
  'Search',
  'Channels',
  'Radio',
  'Movies',
  'Series',
  'Music',
  'Playlists',
  'Podcasts',
  'Games',
  'Courses',
  'Shorts',
  'Cams',
  'Feeds',
  'Audiobooks',
  'Recordings',
  'Downloads',
  'Favorites',
  'Watchlist',
  'Player',
  'Audio Player',
  'Video Player',
  'Music Player',
  'Feed Player',
  'Channel Player',
  'Course Player',
  'Series Player',
  'TV Guide',
  'Loader',
  'Channel Details',
  'Movie Details',
  'Series Details',
  'Season Details',
  'Episode Details',
  'Podcast Details',
  'Album Details',
  'Song Details',
  'Game Details',
  'Course Details',
  'Short Details',
  'Cam Details',
  'Radio Details',
  'Feed Details',
  'Recording Details',
  'Catchup Details',
  'Cam Player',
  'Movie Player',
  'Short Player',
  'Recording Player',
  'Podcast Player',
  'Radio Player',
  'Audiobook Player',
  'Program Details',
  'Audiobook Details',
  'Education Details',
  'Music Details',
  'Playlists Details',
  'Seasons',
  'Wallet',
  'Verticals',
  'Vertical Details',
  'Vertical Player',
  'Podcast Episode',
  'My Playlists',
  'Playlist Details',
  'Playlist Player',
])

/**
 * Grows with the enum, so a name added there is known to the type checker too.
 */
export type ScreenType = z.infer<typeof ScreenTypeSchema>

/**
 * Spread into both screen schemas, so a change here affects both. The four arrays are required but
 * may be empty, and `footer` accepts objects with any content.
 */
const lists = {
  header: z.array(HeaderSchema),
  hero: ScreenHeroArraySchema,
  content: ScreenContentArraySchema,
  footer: z.array(z.looseObject({})),
  design: z.optional(
    z.looseObject(
      keys(maybeText, 'background_image_landscape', 'background_image_portrait', 'gradient_color1', 'gradient_color2'),
    ),
  ),
  trailer: z.optional(TrailerSchema),
}

/**
 * Refuses a screen whose name isn't in the enum. Such a screen only parses with
 * `ExtraScreenSchema`.
 */
export const ScreenSchema = z.strictObject({ type: ScreenTypeSchema, ...lists })

/** A screen with a name that the operator has chosen. */
export const ExtraScreenSchema = z.strictObject({ type: text, ...lists })

/**
 * Based on the schema with the wider `type`, so code written for it can handle the fixed screens
 * as well as those of the operator.
 */
export type ReceivedScreen = Received<z.infer<typeof ExtraScreenSchema>>
