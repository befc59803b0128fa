// The elements above a screen's content, such as bars and menus.
import * as z from 'zod/mini'
import { flag, keys, maybeAnything, maybeFlag, maybeNumber, maybeText, number, text } from '../fieldTypes'
import type { Received } from '../parse'
import { CastoolaAdsElementSchema, MenuOptionsSchema } from './pageElements'
import { anyRecord, cmsMetadata, maybeRef, unusedComponents } from './shared'
import { FrameSchema, ImageFrameSchema, threeTextLines } from './styling'

/**
 * Here `placement_text` is plain text, while the menu of the page content checks it with
 * `TileTextPlacementSchema`.
 */
const HeaderTextsSchema = z.strictObject({ ...threeTextLines, placement_text: maybeText, padding: maybeNumber })

/**
 * Shared by the elements that can do without a frame. Those that need one spread `framed` instead.
 */
const maybeFrame = z.optional(FrameSchema)
const maybeTexts = z.optional(HeaderTextsSchema)
const maybeButtonRef = z.optional(z.strictObject({ button: maybeRef }))

/**
 * The base of the bars and menus below. They are strict, so metadata that isn't in `cmsMetadata`
 * has to be added to the element itself.
 */
const element = { type: text, ...cmsMetadata }
/**
 * Adds a required frame. An element whose frame may be missing has to spread `element` and set
 * `general` to `maybeFrame`, as the dropdown does.
 */
const framed = { ...element, general: FrameSchema }

/**
 * Used for buttons and also for the input of the search bar, so a field that becomes required here
 * becomes required there too.
 */
const buttonStyle = {
  ...keys(text, 'background_color', 'text_color'),
  border_radius: number,
  border_width: maybeNumber,
  text_bold: flag,
  ...keys(maybeText, 'border_color', 'text_size'),
}

/**
 * `focus` is required but `blur` isn't, and the members of both are left open.
 */
const HeaderAnimationSchema = z.strictObject({ type: text, focus: anyRecord, blur: z.optional(anyRecord) })

const HeaderComponentsSchema = z.strictObject({
  ...keys(maybeRef, 'button', 'button_2nd', 'button_3rd', 'button_4th'),
  ...keys(maybeRef, 'input', 'switch', 'dropdown', 'modal', 'keyboard'),
  ...unusedComponents,
})

/**
 * What ads and OTA promotions have in common. The schemas differ only in whether the frame and
 * texts are required.
 */
const promotion = {
  ...keys(maybeText, 'image_url', 'url', 'publisher_id', 'app_name', 'slot_name', 'occurrence'),
  ...keys(maybeNumber, 'ut_start', 'ut_end'),
  single: maybeFlag,
  components: maybeButtonRef,
}

/**
 * Both `general` and `texts` are required here. `PromotionsOtaSchema` accepts the same fields but
 * lets these two be missing.
 */
const PromotionsAdsSchema = z.strictObject({ ...framed, texts: HeaderTextsSchema, ...promotion })
const PromotionsOtaSchema = z.strictObject({ ...element, general: maybeFrame, texts: maybeTexts, ...promotion })

/**
 * Doesn't spread `promotion`, so the fields for time and occurrence, such as `ut_start`, fail as
 * unknown keys here unless they belong to `cmsMetadata`.
 */
const PromotionsMessagesSchema = z.strictObject({
  ...framed,
  texts: HeaderTextsSchema,
  components: maybeButtonRef,
  image_url: maybeText,
  image: z.optional(ImageFrameSchema),
  translations: maybeAnything,
})

const FilterBarSchema = z.strictObject({
  ...framed,
  components: z.optional(z.strictObject(keys(maybeRef, 'button', 'input', 'keyboard'))),
})

// Two bars with texts: the one with the recording quota, and the one with the logo or the time.
const TextBarSchema = z.strictObject({ ...framed, texts: HeaderTextsSchema })

const LogoWideSchema = z.strictObject({ ...framed, ...keys(text, 'landscape', 'portrait') })

/**
 * The input is a button style with two more colours. It therefore needs `background_color`,
 * `text_color`, `border_radius` and `text_bold`, just like the button.
 */
const SearchBarSchema = z.strictObject({
  ...framed,
  texts: maybeTexts,
  button: z.optional(z.strictObject(buttonStyle)),
  input: z.optional(z.strictObject({ ...buttonStyle, ...keys(maybeText, 'placeholder_color', 'icon_color') })),
  animation: z.optional(HeaderAnimationSchema),
  components: z.optional(HeaderComponentsSchema),
})

/**
 * Checks `menus` in a header, where `type` is any text. In a content list the same key is checked
 * by `MenuElementSchema`, which demands the type "Menu" and doesn't require `general`, so a change
 * to one doesn't affect the other.
 */
const NavigationMenuSchema = z.strictObject({
  ...framed,
  orientation: maybeText,
  placement: maybeFrame,
  texts: maybeTexts,
  button: z.optional(z.strictObject(buttonStyle)),
  icons: z.optional(z.strictObject(keys(maybeText, 'color', 'icon_color'))),
  selected: z.optional(
    z.strictObject({
      ...keys(maybeText, 'background_color', 'text_color', 'text_size'),
      border_radius: maybeNumber,
      text_bold: maybeFlag,
    }),
  ),
  animation: z.optional(HeaderAnimationSchema),
  content: z.optional(MenuOptionsSchema),
  components: z.optional(HeaderComponentsSchema),
  override: z.optional(anyRecord),
})

/**
 * Based on `element` and not on `framed`, so a dropdown without `general` passes.
 */
const NavigationDropdownSchema = z.strictObject({
  ...element,
  general: maybeFrame,
  components: z.optional(z.strictObject(keys(maybeRef, 'dropdown', 'button'))),
})

/**
 * Elements are optional, but a faulty one fails the header as a whole, unlike in a screen's lists,
 * where only the faulty entry is dropped. `castoolaads` leaves out `override`, which is then an
 * unknown key and fails. The types of `torlix`, `otas`, `dvrprogress`, `logotime`, `logowide`,
 * `searchbars` and `filterbars` are also used for screen entries in `entries.ts`, so changing them
 * here changes `ScreenElementEntry`, even though entries don't check these members.
 */
export const HeaderSchema = z.strictObject({
  type: maybeText,
  ads: z.optional(PromotionsAdsSchema),
  castoolaads: z.optional(z.omit(CastoolaAdsElementSchema, { override: true })),
  messages: z.optional(PromotionsMessagesSchema),
  ...keys(z.optional(PromotionsOtaSchema), 'otas', 'kaiads'),
  filterbars: z.optional(FilterBarSchema),
  ...keys(z.optional(TextBarSchema), 'dvrprogress', 'logotime'),
  logowide: z.optional(LogoWideSchema),
  menus: z.optional(NavigationMenuSchema),
  dropdowns: z.optional(NavigationDropdownSchema),
  searchbars: z.optional(SearchBarSchema),
  torlix: z.optional(
    z.strictObject({
      type: text,
      _id: maybeText,
      general: maybeFrame,
      texts: maybeTexts,
      quenvik_ai: maybeAnything,
    }),
  ),
  subscriber_message: z.optional(anyRecord),
})

export type FilterBarDescriptor = Received<z.infer<typeof FilterBarSchema>>
export type HeaderDescriptor = Received<z.infer<typeof HeaderSchema>>
