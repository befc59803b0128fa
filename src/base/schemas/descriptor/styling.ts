// Styles that rails, heroes, grids, details, players and page elements share.
import * as z from 'zod/mini'
import { flag, keys, maybeAnything, maybeFlag, maybeNumber, maybeText, number, text } from '../fieldTypes'
import { LocalizedTextSchema, maybeRef, numberOrText, TextPlacementSchema, unusedComponents } from './shared'
import { ThemeFocusStateSchema } from './theme'

// The text lines of an element: title, subtext, subsubtext and, on tiles and details, a fourth.
export const twoTextLines = {
  ...keys(text, 'title_color', 'subtext_color'),
  ...keys(flag, 'title_bold', 'subtext_bold', 'show_title', 'show_subtext'),
  ...keys(maybeText, 'title_size', 'subtext_size'),
}
export const threeTextLines = {
  ...twoTextLines,
  ...keys(maybeText, 'subsubtext_color', 'subsubtext_size'),
  ...keys(maybeFlag, 'subsubtext_bold', 'show_subsubtext', 'show_progress'),
}
export const fourTextLines = {
  ...threeTextLines,
  ...keys(maybeText, 'subsubsubtext_color', 'subsubsubtext_size'),
  ...keys(maybeFlag, 'subsubsubtext_bold', 'show_subsubsubtext'),
}

export const TileTextPlacementSchema = z.enum(['Above', 'Below', 'Hide', ''])

export const TextsSchema = z.strictObject({ ...fourTextLines, placement_text: TileTextPlacementSchema })

/** The text styles of heroes and players. */
export const HeroTextsSchema = z.strictObject({ ...threeTextLines, placement_text: z.optional(TextPlacementSchema) })

/** Styles of an element, such as its background and title colour. */
export const PlacementSchema = z.strictObject({
  border_radius: z.nullish(numberOrText),
  ...keys(z.optional(numberOrText), 'padding', 'height'),
  ...keys(maybeNumber, 'margin_top', 'margin_left', 'margin_bottom', 'margin_right', 'block_rows'),
  ...keys(maybeFlag, 'show_title', 'show_logo_portrait', 'show_logo_landscape', 'title_bold'),
  ...keys(maybeText, 'background_color', 'title_color', 'sub_text_color', 'logo_position', 'title_size'),
  ...keys(maybeText, 'card_ratio', 'artwork_shape', 'card_background_color'),
  layout: z.optional(z.enum(['row', 'block'])),
})

export const RibbonSchema = z.strictObject({
  show_ribbon: flag,
  border_radius: numberOrText,
  ...keys(text, 'align', 'background_color', 'title_color'),
  title_bold: maybeFlag,
  title: z.array(LocalizedTextSchema),
  ...keys(maybeText, 'type', '_id'),
})

/** `start` and `end` are in unix seconds. */
export const SchedulerSchema = z.strictObject(keys(number, 'start', 'end'))

export const TrailerSchema = z.object({
  mode: z.enum(['direct', 'delay', 'never']),
  delaySeconds: maybeNumber,
})

export const ComponentsSchema = z.strictObject({
  ...keys(maybeRef, 'button', 'button_2nd', 'button_3rd', 'button_4th', 'button_5th'),
  ...keys(maybeRef, 'modal', 'dropdown', 'input', 'keyboard'),
  ...unusedComponents,
})

const FocusStateSchema = z.strictObject({
  ...keys(maybeNumber, 'duration', 'borderWidth'),
  ...keys(maybeText, 'borderColor', 'backgroundColor'),
})

const FocusRailsSchema = z.strictObject({ type: text, focus: FocusStateSchema, blur: FocusStateSchema })

// The application only uses the style for `rails`, and ignores the other keys.
const maybeFocus = z.optional(FocusRailsSchema)
const OverrideFocusSchema = z.strictObject({
  ...keys(maybeFocus, 'rails', 'menus', 'grids', 'buttons', 'dropdowns', 'inputs', 'navigators', 'players'),
})

const maybeSelected = z.optional(
  z.strictObject({
    ...keys(maybeText, 'background_color', 'text_color', 'border_bottom_color'),
    text_bold: maybeFlag,
    border_bottom_width: maybeNumber,
  }),
)

export const unusedGradients = keys(
  maybeText,
  'gradient_overlay_landscape',
  'gradient_start_color',
  'gradient_end_color',
  'gradient_overlay_portrait',
)

/** Styles of an element that replace those of the theme. */
export const OverrideSchema = z.strictObject({
  focus: z.optional(OverrideFocusSchema),
  image: z.optional(z.strictObject({ ...keys(maybeNumber, 'margin', 'radius', 'width'), background: maybeText })),
  progress: z.optional(
    z.strictObject({
      show_progress: maybeFlag,
      ...keys(maybeText, 'base_color', 'progress_color'),
      ...keys(maybeNumber, 'progress_height', 'progress_radius'),
    }),
  ),
  tags: z.optional(
    z.strictObject({ ...keys(maybeText, 'background_color', 'text_color'), radius: z.optional(numberOrText) }),
  ),
  icons: z.optional(
    z.strictObject({
      ...keys(maybeText, 'background', 'color', 'icon_color'),
      ...keys(maybeFlag, 'show_play', 'show_favorite', 'show_live', 'show_rating'),
    }),
  ),
  selected: z.optional(z.strictObject(keys(maybeSelected, 'menus', 'navigators'))),
  content_age_ratings: maybeAnything,
  ...unusedGradients,
})

/** The tag style of heroes and grids, where all three values are given or none. */
export const TagStyleSchema = z.strictObject({ ...keys(text, 'background_color', 'text_color'), radius: numberOrText })

/** The box around a page element. */
export const FrameSchema = z.strictObject({
  background_color: text,
  border_radius: number,
  border_width: maybeNumber,
  border_color: maybeText,
  ...keys(number, 'margin_left', 'margin_top', 'margin_bottom', 'margin_right'),
})

export const ImageFrameSchema = z.strictObject({
  background_color: maybeText,
  ...keys(maybeNumber, 'radius', 'margin', 'width'),
})

// The application doesn't use the records below.
export const AnimationSchema = z.strictObject({
  type: text,
  focus: ThemeFocusStateSchema,
  blur: z.optional(ThemeFocusStateSchema),
})

export const ProgressSchema = z.strictObject({ show_progress: flag, ...keys(text, 'base_color', 'progress_color') })
