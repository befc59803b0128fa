// Elements of a page's content, such as menus, ads and messages.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeNumber, maybeText, number, text } from '../fieldTypes'
import { BaseComponentRefsSchema, cmsMetadata } from './shared'
import {
  AnimationSchema,
  FrameSchema,
  ImageFrameSchema,
  OverrideSchema,
  TileTextPlacementSchema,
  threeTextLines,
  twoTextLines,
} from './styling'

/**
 * Frames and component references are optional in most elements here, but `InputElementSchema`
 * uses `FrameSchema` directly because its frame is required.
 */
const maybeFrame = z.optional(FrameSchema)
const maybeComponents = z.optional(BaseComponentRefsSchema)

/** Options of a category menu. */
export const MenuOptionsSchema = z.strictObject(
  keys(maybeFlag, 'show_category_counters', 'enable_category_management', 'phone_show_menu'),
)

/**
 * The look of the selected entry. The button takes the same fields and adds a border, so a field
 * added here applies to both states.
 */
const selectedEntry = {
  ...keys(text, 'background_color', 'text_color'),
  border_radius: number,
  text_bold: flag,
  text_size: maybeText,
}

/**
 * Everything named here except `type` may be missing, so `{ type: 'Menu' }` is enough unless
 * `cmsMetadata` demands more. A given `button` needs its border width and colour, which `selected`
 * would reject as unknown keys.
 */
export const MenuElementSchema = z.strictObject({
  type: z.literal('Menu'),
  orientation: z.optional(z.enum(['horizontal', 'vertical'])),
  general: maybeFrame,
  button: z.optional(z.strictObject({ ...selectedEntry, border_width: number, border_color: text })),
  icons: z.optional(z.strictObject(keys(text, 'color', 'icon_color'))),
  selected: z.optional(z.strictObject(selectedEntry)),
  animation: z.optional(AnimationSchema),
  texts: z.optional(z.strictObject({ ...threeTextLines, placement_text: z.optional(TileTextPlacementSchema) })),
  content: z.optional(MenuOptionsSchema),
  components: maybeComponents,
  override: z.optional(OverrideSchema),
  ...cmsMetadata,
})

/**
 * The metadata is spread first, so `name` and `type` would replace metadata of the same name. In
 * elements that spread it last, such as `MenuElementSchema`, the metadata would win instead.
 */
export const InputElementSchema = z.strictObject({
  ...cmsMetadata,
  name: text,
  type: z.literal('Input'),
  general: FrameSchema,
  texts: z.strictObject({ title_color: text, title_bold: flag, ...keys(maybeText, 'placeholder_color', 'title_size') }),
  components: maybeComponents,
})

/**
 * The frame and the image are separate optional objects, and the image address is a field of the
 * element, not of `image`.
 */
export const AdsElementSchema = z.strictObject({
  type: z.literal('Ads'),
  ...keys(maybeText, 'image_url', 'url'),
  ...keys(maybeNumber, 'ut_start', 'ut_end'),
  general: maybeFrame,
  image: z.optional(ImageFrameSchema),
  ...cmsMetadata,
})

/**
 * An object and not a list, despite its name. The texts are one level deeper, so the first name of
 * a message is at `translations.translations[0].name`. `name`, `date` and `image` are required
 * beside that list, which may be empty.
 */
const MessagesTranslationsSchema = z.strictObject({
  ...cmsMetadata,
  ...keys(text, 'name', 'date', 'image'),
  translations: z.array(z.strictObject({ ...keys(text, 'name', 'description'), _id: maybeText })),
})

/**
 * The type may be missing, but if present it must be "Messages". `translations` is the required
 * part, unlike in a header's messages, where its content isn't checked.
 */
export const MessagesElementSchema = z.strictObject({
  type: z.optional(z.literal('Messages')),
  translations: MessagesTranslationsSchema,
  image_url: maybeText,
  general: maybeFrame,
  image: z.optional(ImageFrameSchema),
  texts: z.optional(
    z.strictObject({
      ...keys(maybeText, 'title_color', 'title_size', 'subtext_color', 'subtext_size'),
      ...keys(maybeFlag, 'title_bold', 'subtext_bold', 'show_title', 'show_subtext'),
      padding: maybeNumber,
    }),
  ),
  ...cmsMetadata,
})

/**
 * A header reuses this schema without `override`, so other changes here also apply to
 * `castoolaads` in headers.
 */
export const CastoolaAdsElementSchema = z.strictObject({
  type: z.literal('CastoolaAds'),
  publisher_id: text,
  occurrence: maybeText,
  single: maybeFlag,
  ...keys(maybeNumber, 'ut_start', 'ut_end'),
  general: maybeFrame,
  override: z.optional(OverrideSchema),
  ...cmsMetadata,
})

/**
 * Both `ut_start` and `ut_end` are required, whereas `CastoolaAdsElementSchema` lets them be
 * missing. Of the metadata, only `_id` is accepted.
 */
export const CastoolaFSElementSchema = z.strictObject({
  type: z.literal('CastoolaFS'),
  publisher_id: text,
  ...keys(number, 'ut_start', 'ut_end'),
  ...keys(maybeText, 'occurrence', '_id'),
  single: maybeFlag,
})

/**
 * `general` has its own shape instead of `FrameSchema`, with colours for live and selected items.
 * Background colour and radius are required, and a frame field that isn't listed here fails.
 */
export const EpgElementSchema = z.strictObject({
  ...cmsMetadata,
  name: text,
  type: z.literal('EPG'),
  general: z.strictObject({
    background_color: text,
    border_radius: number,
    ...keys(maybeText, 'live_background_color', 'selected_background_color'),
    padding: maybeNumber,
  }),
  texts: z.strictObject(twoTextLines),
  components: maybeComponents,
})
