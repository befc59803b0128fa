// The hero at the top of a screen, and menu entries as tiles.
import * as z from 'zod/mini'
import { flag, keys, maybeAnything, maybeFlag, maybeText, text } from '../fieldTypes'
import type { Received } from '../parse'
import { MenuEntrySchema } from './menus'
import { SlideSchema } from './rail'
import { cmsMetadata, InlineButtonStyleSchema, LocalizedTextSchema, maybeRef } from './shared'
import {
  AnimationSchema,
  HeroTextsSchema,
  PlacementSchema,
  RibbonSchema,
  SchedulerSchema,
  TagStyleSchema,
  TextsSchema,
  unusedGradients,
} from './styling'

/**
 * One text per language, for titles that may be missing. The sliders and the menu rails both use
 * it.
 */
const maybeTitles = z.optional(z.array(LocalizedTextSchema))

/**
 * `name` is a single text, while `title` and `tagline` are lists of localized texts. The key
 * `background_lanscape` is accepted in this spelling only.
 */
const SliderContentListSchema = z.strictObject({
  ...keys(maybeText, 'type', 'list', 'name', 'image', 'background_portrait', 'background_lanscape', '_id'),
  ...keys(maybeFlag, 'show_title', 'enable_overview'),
  ...keys(maybeTitles, 'title', 'tagline'),
})

const SliderContentSchema = z.strictObject({
  type: maybeText,
  list: z.optional(SliderContentListSchema),
  play_directly: maybeFlag,
  ...keys(maybeFlag, 'capped', 'link_to_hero', 'press_and_hold', 'press_and_hold_message', 'enable_deeplinking'),
})

/**
 * One schema for `sliders`, `sleeks` and `singles`, so `type` can be any text and isn't compared
 * with the key. Only `type` and `texts` are required among the fields named here. The fields the
 * application ignores are listed because the strict object would otherwise reject heroes that have
 * them.
 */
export const HeroElementSchema = z.strictObject({
  type: text,
  content: z.optional(SliderContentSchema),
  texts: HeroTextsSchema,
  components: z.optional(
    z.strictObject({
      ...keys(maybeRef, 'button', 'button_2nd', 'button_3rd', 'button_4th', 'modal', 'more_grid'),
      show_more: maybeFlag,
    }),
  ),
  override: z.optional(
    z.strictObject({ tags: z.optional(TagStyleSchema), content_age_ratings: maybeAnything, ...unusedGradients }),
  ),
  placement: z.optional(PlacementSchema),
  scheduler: z.optional(SchedulerSchema),
  slides: z.optional(z.array(SlideSchema)),
  ...cmsMetadata,
  // The application doesn't use the fields below.
  button: z.optional(InlineButtonStyleSchema),
  animation: z.optional(AnimationSchema),
  ribbon: z.optional(RibbonSchema),
  capped: maybeFlag,
})

export type HeroDescriptor = Received<z.infer<typeof HeroElementSchema>>

/**
 * `menu` must be present but may be empty. If `list` is given, it needs both `show_title` and
 * `title`, and only its tagline, overview flag and id may be left out.
 */
const MenuRailsContentSchema = z.strictObject({
  menu: z.array(MenuEntrySchema),
  list: z.optional(
    z.strictObject({
      show_title: flag,
      title: z.array(LocalizedTextSchema),
      tagline: maybeTitles,
      enable_overview: maybeFlag,
      _id: maybeText,
    }),
  ),
  _id: maybeText,
})

/**
 * The same schema serves the hero list and the content list. The type must be exactly "Menu
 * Rails", and `components` must be an object even if it names no button.
 */
export const MenuRailsElementSchema = z.strictObject({
  type: z.literal('Menu Rails'),
  content: MenuRailsContentSchema,
  texts: z.extend(TextsSchema, { _id: maybeText }),
  components: z.strictObject({ button: maybeRef, _id: maybeText }),
  ribbon: z.optional(RibbonSchema),
  placement: z.optional(PlacementSchema),
  scheduler: z.optional(SchedulerSchema),
  devices: maybeAnything,
  ...keys(maybeText, 'classification', '_id'),
})
