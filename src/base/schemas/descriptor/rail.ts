// A rail of tiles: where its items come from, and how it looks.
import * as z from 'zod/mini'
import { type ContentTypeName, SCHEMA_BY_CONTENT_TYPE } from '../contentItem'
import { flag, keys, maybeAnything, maybeFlag, maybeList, maybeNumber, maybeText, number, text } from '../fieldTypes'
import type { Received } from '../parse'
import { cmsMetadata, LocalizedTextSchema } from './shared'
import {
  ComponentsSchema,
  OverrideSchema,
  PlacementSchema,
  RibbonSchema,
  SchedulerSchema,
  TextsSchema,
  TrailerSchema,
} from './styling'

/**
 * Where a rail gets its items, matched to the letter. A source that isn't listed makes the
 * `content` of its rail fail, so a new source must be added here before descriptors use it. The
 * empty text is accepted as well, so having a `type` doesn't prove that a source was chosen.
 */
const RailSourceSchema = z.enum([
  'Watched',
  'Continue',
  'Favorites',
  'Downloads',
  'Recordings',
  'Content List',
  'AppsAndroidTV',
  'Recommended',
  'Because You Watched',
  'Related Content',
  'Search',
  'Popular Searches',
  'Latest Episodes',
  'Provider List',
  'Purchased',
  'Rented',
  'External',
  'Search External',
  'Contributor Details',
  '',
])

/**
 * `Object.keys` returns plain strings, and the cast gives the names their type back. A content
 * type added to `SCHEMA_BY_CONTENT_TYPE` is thereby accepted in lists at once.
 */
const typeNames = Object.keys(SCHEMA_BY_CONTENT_TYPE) as ContentTypeName[]

/** The content types of lists, some under the name of their page, such as "Music" for "Albums". */
const ContentTypesSchema = z.enum([
  ...typeNames.filter(name => name !== 'RSSFeeds'),
  'Actors',
  'Music',
  'Feeds',
  'Radio',
  'Recording',
  'Seasons',
  'MixedContent',
  'Mixed',
  'Pods',
  'Songs',
  '',
])

/**
 * Strict, with all fields optional, so `{}` is valid. `MenuTileSchema` takes only its shape, to
 * allow more keys.
 */
const TileStylingSchema = z.strictObject(keys(maybeText, 'image', 'background1', 'background2'))

/**
 * Styles one provider or item of a list. `ref` is the one field that is required.
 */
const TileStyleEntrySchema = z.strictObject({
  ref: text,
  styling: z.optional(TileStylingSchema),
  ...keys(maybeFlag, 'hide_image', 'hide_text'),
  ...keys(maybeText, '_id', 'background_color'),
})

/**
 * `styling` must be present, unlike in `TileStyleEntrySchema`, but it may be empty: `{ category:
 * 'News', styling: {} }` passes.
 */
export const CategoryStyleSchema = z.strictObject({ category: text, name: maybeText, styling: TileStylingSchema })

/**
 * Menu tiles may carry further fields, both on the tile and in `styling`. Using
 * `TileStylingSchema` directly would refuse those in `styling`, so its shape is wrapped in a loose
 * object.
 */
const MenuTileSchema = z.looseObject({
  ...keys(maybeText, 'name', '_id'),
  overrides: z.optional(z.record(text, text)),
  styling: z.optional(z.looseObject(TileStylingSchema.shape)),
})

/**
 * `type` is the kind of content here, whereas `type` in `ContentSchema` is the source of the
 * items. Each entry of `title` and `tagline` needs both a language and a title.
 */
const ListSchema = z.strictObject({
  type: z.optional(ContentTypesSchema),
  ...keys(maybeText, 'list', 'name', 'image', '_id'),
  ...keys(maybeFlag, 'enable_overview', 'show_title'),
  ...keys(z.optional(z.array(LocalizedTextSchema)), 'title', 'tagline'),
  // Some descriptors have the misspelt "lanscape".
  ...keys(maybeText, 'background_landscape', 'background_lanscape', 'background_portrait'),
  ...keys(z.optional(z.array(TileStyleEntrySchema)), 'providers', 'item_styles'),
})

/**
 * `menu` has two forms, a text or an array of tiles, so its readers must tell them apart. The
 * object is strict, so the fields that the application doesn't read must still be named, or
 * descriptors that contain them would fail.
 */
const ContentSchema = z.strictObject({
  type: z.optional(RailSourceSchema),
  list: z.optional(ListSchema),
  category_styles: z.optional(z.array(CategoryStyleSchema)),
  ...keys(maybeFlag, 'link_to_hero', 'play_directly', 'open_mini_player', 'show_epg_block'),
  menu: z.optional(z.union([text, z.array(MenuTileSchema)])),
  _id: maybeText,
  // The application doesn't read the fields below.
  ...keys(maybeFlag, 'enable_deeplinking', 'capped', 'external', 'press_and_hold', 'press_and_hold_message'),
  hero_size: maybeText,
  ...keys(maybeList, 'actors', 'contributors'),
  mappings: z.optional(z.strictObject(keys(maybeText, 'api', 'base', 'iteration_path', 'mappings', '_id'))),
})

/**
 * A plain object of field schemas, so that it can be spread: actors use it unchanged, and
 * contributors add `role`.
 */
const person = {
  ...keys(text, '_id', 'name', 'image'),
  ...keys(maybeText, 'createdAt', 'updatedAt'),
  __v: maybeNumber,
}

/** A promotional image among the items. */
export const SlideSchema = z.strictObject({
  url: text,
  position: number,
  ...keys(maybeText, 'urlPortrait', '_id', 'name'),
})

/**
 * `age_ratings` may be absent, but once present it needs all five flags. `trailer` is the lenient
 * part: `TrailerSchema` is a plain `z.object`, which drops unknown keys, where the strict objects
 * around it fail on them.
 */
export const ContentItemDescriptorSchema = z.strictObject({
  type: text,
  content: ContentSchema,
  texts: TextsSchema,
  age_ratings: z.optional(z.strictObject(keys(flag, 'kids', '7+', '13+', '16+', '18+'))),
  ribbon: z.optional(RibbonSchema),
  placement: z.optional(PlacementSchema),
  scheduler: z.optional(SchedulerSchema),
  trailer: z.optional(TrailerSchema),
  components: z.optional(ComponentsSchema),
  override: z.optional(OverrideSchema),
  actors: z.optional(z.array(z.strictObject(person))),
  contributors: z.optional(z.array(z.strictObject({ ...person, role: maybeText }))),
  ...keys(maybeText, 'source', 'classification', 'dynamicTitle'),
  data: maybeList,
  slides: z.optional(z.array(SlideSchema)),
  devices: maybeAnything,
  ...cmsMetadata,
  // The application doesn't use the fields below.
  link_to_hero: maybeFlag,
  ...keys(maybeAnything, 'animation', 'button', 'icons', 'image', 'progress'),
})

/**
 * Comes from the strict schema above, not from `ContributorCardsRailSchema`, whose fields are
 * looser.
 */
export type RailDescriptor = Received<z.infer<typeof ContentItemDescriptorSchema>>

/** A rail that shows contributors as cards. */
export const ContributorCardsRailSchema = z.looseObject({
  type: text,
  source: maybeText,
  contributors: z.optional(z.array(z.looseObject(keys(maybeText, '_id', 'name', 'role', 'image')))),
  ...keys(z.optional(z.looseObject({})), 'placement', 'texts'),
})
