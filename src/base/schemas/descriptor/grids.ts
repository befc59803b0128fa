// Grids of tiles.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeText, number, text } from '../fieldTypes'
import type { Received } from '../parse'
import { CategoryStyleSchema } from './rail'
import { BaseComponentRefsSchema, cmsMetadata, numberOrText } from './shared'
import { AnimationSchema, ProgressSchema, RibbonSchema, TagStyleSchema, TextsSchema } from './styling'

/**
 * A given layout needs the columns for all four kinds of device, as numbers or texts.
 */
const GridLayoutSchema = z.strictObject({
  ...keys(numberOrText, 'columns_mobile', 'columns_tablet', 'columns_browser', 'columns_television'),
  _id: maybeText,
})

/**
 * The four margins and the background colour are required once a placement is given, while the
 * radius, height and padding may be left out.
 */
const GridPlacementSchema = z.strictObject({
  ...keys(numberOrText, 'margin_left', 'margin_top', 'margin_bottom', 'margin_right'),
  background_color: text,
  ...keys(z.optional(numberOrText), 'border_radius', 'height', 'padding'),
  ...keys(maybeFlag, 'show_title', 'title_bold'),
  ...keys(maybeText, 'title_color', 'title_size', 'logo_position'),
})

/**
 * The shape that both grid schemas below spread. The difference between them is how they treat
 * keys outside it.
 */
const grid = {
  type: text,
  layout: z.optional(GridLayoutSchema),
  placement: z.optional(GridPlacementSchema),
  texts: z.optional(TextsSchema),
  components: z.optional(BaseComponentRefsSchema),
  ribbon: z.optional(RibbonSchema),
  ...cmsMetadata,
}

/**
 * A strict object, so the fields the application ignores must stay listed for grids that contain
 * them to pass. A given `button`, `image` or `icons` must also have its required fields, even
 * though the application doesn't read them.
 */
export const GridElementSchema = z.strictObject({
  ...grid,
  override: z.optional(z.strictObject({ tags: z.optional(TagStyleSchema) })),
  // The application doesn't use the fields below.
  button: z.optional(
    z.strictObject({
      ...keys(text, 'background_color', 'border_color'),
      ...keys(number, 'border_radius', 'border_width'),
    }),
  ),
  image: z.optional(z.strictObject({ background_color: text, ...keys(number, 'radius', 'margin', 'width') })),
  icons: z.optional(
    z.strictObject({ color: text, icon_color: maybeText, ...keys(flag, 'show_play', 'show_favorite') }),
  ),
  progress: z.optional(ProgressSchema),
  animation: z.optional(AnimationSchema),
})

export type GridDescriptor = Received<z.infer<typeof GridElementSchema>>

/**
 * The named fields are checked as in other grids, but unknown keys pass and stay in the result
 * unchecked. An extra `button`, for example, isn't examined here, whereas `GridElementSchema`
 * checks it. The same holds inside `content` and its `list`.
 */
export const GenreGridElementSchema = z.looseObject({
  ...grid,
  content: z.optional(
    z.looseObject({
      type: maybeText,
      list: z.optional(z.looseObject({ type: maybeText })),
      category_styles: z.optional(z.array(CategoryStyleSchema)),
    }),
  ),
})
