// The operator's theme, such as colours and focus styles.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeNumber, maybeText, number, text } from '../fieldTypes'
import { ButtonComponentSchema } from './components'
import { numberOrText, StoredLocalizedTextSchema } from './shared'

/**
 * The theme must give the complete style, because it is what elements fall back on. The similar
 * `selected` part of `OverrideSchema` has only optional fields, since an override may replace a
 * single value, such as `text_color`.
 */
const ThemeSelectedElementSchema = z.strictObject({
  ...keys(text, 'background_color', 'text_color', 'border_bottom_color'),
  text_bold: flag,
  border_bottom_width: number,
  element: maybeText,
})

/**
 * All fields are optional, so `{}` is a valid state and readers must cope with each missing value.
 * `styling.ts` uses this schema while it loads. Importing `styling.ts` from here would therefore
 * create a cycle in which one module could read a constant before it is set.
 */
export const ThemeFocusStateSchema = z.strictObject({
  ...keys(maybeNumber, 'duration', 'borderWidth', 'borderRadius', 'scale'),
  ...keys(maybeText, 'borderColor', 'backgroundColor', 'textColor'),
})

/**
 * `focus` is required and `blur` is not, so code that returns an element to its unfocused look
 * can't count on a style for it. In the focus styles of `OverrideSchema`, both are required.
 * `focusBorderHeight` belongs to the element, not to one of its two states.
 */
const ThemeFocusElementSchema = z.strictObject({
  type: text,
  focus: ThemeFocusStateSchema,
  blur: z.optional(ThemeFocusStateSchema),
  element: maybeText,
  focusBorderHeight: maybeNumber,
})

/**
 * Seven kinds of element must have a focus style, and one missing kind makes the whole theme fail.
 * Only `dropdowns` may be absent, so its readers need a fallback.
 */
const ThemeFocusSchema = z.strictObject({
  ...keys(ThemeFocusElementSchema, 'rails', 'grids', 'buttons', 'inputs', 'menus', 'players', 'navigators'),
  dropdowns: z.optional(ThemeFocusElementSchema),
})

// Message banners and ad banners.
const BannerSchema = z.strictObject({
  border_radius: number,
  border_width: maybeNumber,
  ...keys(text, 'border_color', 'background_color', 'font_color'),
})

/**
 * Only the two background colours and the device bar colour are required. Each variant for kids is
 * optional on its own: a theme may have `hero_gradient_start_color` without
 * `hero_gradient_start_color_kids`, so readers must handle that case. The object is strict, which
 * is why the end colours of the gradients are listed although they have no use in the application.
 */
const ThemeAppSchema = z.strictObject({
  ...keys(text, 'background_color1', 'background_color2', 'devicebar_color'),
  ...keys(maybeText, 'background_color1_kids', 'background_color2_kids'),
  ...keys(maybeText, 'hero_gradient_start_color', 'hero_gradient_start_color_kids'),
  ...keys(maybeText, 'details_gradient_start_color', 'details_gradient_start_color_kids'),
  ...keys(maybeText, 'player_gradient_start_color', 'player_gradient_start_color_kids'),
  ...keys(maybeText, 'inline_hero_gradient_start_color', 'inline_hero_gradient_start_color_kids'),
  ...keys(maybeText, 'content_gradient_start_color', 'content_gradient_start_color_kids'),
  ...keys(maybeText, 'profile_gradient_start_color', 'profile_gradient_start_color_kids'),
  // The application doesn't use the fields below.
  ...keys(maybeText, 'page_gradient_landscape', 'page_gradient_portrait', 'gradient_start_color', 'gradient_end_color'),
  ...keys(maybeText, 'hero_gradient_end_color', 'hero_gradient_end_color_kids'),
  ...keys(maybeText, 'details_gradient_end_color', 'details_gradient_end_color_kids'),
  ...keys(maybeText, 'player_gradient_end_color', 'player_gradient_end_color_kids'),
  ...keys(maybeText, 'inline_hero_gradient_end_color', 'inline_hero_gradient_end_color_kids'),
  ...keys(maybeText, 'content_gradient_end_color', 'content_gradient_end_color_kids'),
  ...keys(maybeText, 'profile_gradient_end_color', 'profile_gradient_end_color_kids'),
})

// The styles of dialogs, each as the `_id` of a modal in the component library.
const ThemeModalsSchema = z.strictObject({
  ...keys(text, 'exit', 'parental', 'recording', 'reminder', 'sleeptimer', 'payperview', 'subscription', 'longpress'),
  ...keys(maybeText, 'downloads', 'categorymanagement', 'playlistmanagement', 'person', 'continueplaying', '_id'),
})

/**
 * The theme may omit these offsets altogether, but a partial set fails: all eight numbers and the
 * five under `navigators` must be there. `navigators` is an object, not a number like its
 * neighbours, because each position of the bar has an offset of its own.
 */
const ThemeTextOffsetsSchema = z.strictObject({
  ...keys(number, 'menus', 'rails', 'grids', 'buttons', 'inputs', 'players', 'details', 'metatags'),
  navigators: z.strictObject({ ...keys(number, 'top', 'bottom', 'drawer', 'split', 'left'), _id: maybeText }),
  _id: maybeText,
})

/**
 * Ten content types must have a colour. `verticals`, `audiobooks`, `articles` and `rss_feeds` are
 * optional, so a theme without them still parses and a lookup for them may find nothing. The keys
 * are in lower case and aren't the names used in rails: "RSSFeeds" there is `rss_feeds` here, so a
 * content type can't serve directly as a key.
 */
const ThemeMetatagsSchema = z.strictObject({
  content_type_colors: z.strictObject({
    ...keys(
      text,
      'television',
      'radio',
      'albums',
      'movies',
      'series',
      'podcasts',
      'games',
      'courses',
      'shorts',
      'cams',
    ),
    ...keys(maybeText, 'verticals', 'audiobooks', 'articles', 'rss_feeds', '_id'),
  }),
  content_status_colors: z.strictObject({ ...keys(text, 'live', 'replay', 'recordings'), _id: maybeText }),
  _id: maybeText,
})

/**
 * Differs from `RibbonSchema` in two ways. Each field may be absent, even `title`, and a title may
 * have an `_id`, which the strict `LocalizedTextSchema` of the other ribbon refuses.
 * `border_radius` may be a number or a text, so check which it is before calculating with it.
 */
const ThemeUpsellRibbonSchema = z.strictObject({
  show_ribbon: maybeFlag,
  ...keys(maybeText, 'align', 'background_color', 'title_color', '_id'),
  border_radius: z.optional(numberOrText),
  title: z.optional(z.array(StoredLocalizedTextSchema)),
})

/**
 * The strict object refuses any key that isn't listed, so a new theme field must be added here
 * before the operator's system sends it. The basic groups, from `selected` to `tags`, are required
 * apart from `torlix`. What follows `tags` is optional, so a theme without `metatags` or
 * `upsell_ribbon` parses, and readers must handle their absence. `colors` must be an array but may
 * be empty. The two buttons differ: `settings.button` may only be absent, while
 * `person_modal.button` may also be null.
 */
export const ThemeSchema = z.strictObject({
  selected: z.strictObject(keys(ThemeSelectedElementSchema, 'menus', 'navigators')),
  focus: ThemeFocusSchema,
  fonts: text,
  images: z.strictObject({ background: text, margin: number, radius: number }),
  torlix: z.optional(z.strictObject({ setIsDark: flag, accent_light: text, accent_dark: text })),
  progresses: z.strictObject({ base: text, progress: text, show_progress: flag }),
  icons: z.strictObject({
    background: text,
    ...keys(flag, 'show_play', 'show_favorite', 'show_live'),
    show_rating: maybeFlag,
  }),
  elements: z.strictObject({
    ...keys(text, 'background_color', 'border_color'),
    ...keys(number, 'border_radius', 'border_width'),
  }),
  messages: BannerSchema,
  ads: BannerSchema,
  app: ThemeAppSchema,
  colors: z.array(z.strictObject({ color: text })),
  settings: z.strictObject({
    ...keys(text, 'background_color1', 'background_color2', 'font_color'),
    border_radius: number,
    button: z.optional(ButtonComponentSchema),
  }),
  modals: ThemeModalsSchema,
  keyboard: z.strictObject({ ...keys(text, 'search', 'filter'), _id: maybeText }),
  tags: z.strictObject({ ...keys(text, 'background', 'color'), radius: number, _id: maybeText }),
  rails_distance: z.optional(z.enum(['large', 'normal', 'minimal'])),
  ...keys(maybeNumber, 'rails_top_margin', 'rails_bottom_margin'),
  metatags: z.optional(ThemeMetatagsSchema),
  provider_logo: z.optional(
    z.strictObject({ show: flag, background_color: text, border_radius: number, _id: maybeText }),
  ),
  upsell_ribbon: z.optional(ThemeUpsellRibbonSchema),
  ...keys(maybeText, 'press_and_hold_background_color', 'press_and_hold_border_color', 'press_and_hold_text_color'),
  ...keys(maybeText, 'press_and_hold_icon_background_color', 'press_and_hold_icon_color'),
  ...keys(maybeNumber, 'press_and_hold_border_radius', 'press_and_hold_border_width'),
  // The application doesn't use the fields below.
  ...keys(maybeNumber, 'home_details_left_margin', 'non_home_left_margin', 'non_home_right_margin'),
  text_offsets: z.optional(ThemeTextOffsetsSchema),
  media_row_card_show: maybeFlag,
  ...keys(maybeText, 'media_row_card_background_color', 'media_row_card_border_color', 'media_row_card_text_color'),
  ...keys(maybeText, 'media_row_card_title_text_color', 'media_row_card_subtext_color'),
  ...keys(maybeNumber, 'media_row_card_border_width', 'media_row_card_border_radius'),
  ...keys(maybeText, 'more_background_color', 'more_text_color', 'more_border_color', 'more_icon_color'),
  more_icon_background_color: maybeText,
  ...keys(maybeNumber, 'more_border_width', 'more_border_radius'),
  ...keys(maybeText, 'update_content_background_color', 'update_content_text_color', 'update_content_border_color'),
  update_content_border_width: maybeNumber,
  person_modal: z.optional(z.strictObject({ button: z.optional(z.nullable(ButtonComponentSchema)), _id: maybeText })),
})
