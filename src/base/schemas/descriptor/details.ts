// The layout and look of details screens.
import * as z from 'zod/mini'
import { keys, maybeAnything, maybeFlag, maybeText, number, text } from '../fieldTypes'
import type { Received } from '../parse'
import { cmsMetadata, maybeRef, TextPlacementSchema } from './shared'
import { ComponentsSchema, fourTextLines, OverrideSchema, PlacementSchema, ProgressSchema } from './styling'
import { ThemeFocusStateSchema } from './theme'

/**
 * The later groups are spread over `fourTextLines`, so they would win if a name occurred in both.
 */
const DetailsTextsSchema = z.strictObject({
  ...fourTextLines,
  placement_text: z.optional(TextPlacementSchema),
  ...keys(maybeText, 'metatext_color', 'metatext_size', 'casttext_color', 'casttext_size'),
  ...keys(maybeFlag, 'metatext_bold', 'casttext_bold', 'show_meta', 'show_cast'),
})

/**
 * The box fields are required but the text fields aren't, so a button with only colours, radius
 * and width passes.
 */
const DetailsButtonSchema = z.strictObject({
  ...keys(text, 'background_color', 'border_color'),
  ...keys(number, 'border_radius', 'border_width'),
  ...keys(maybeText, 'text_color', 'text_size'),
  text_bold: maybeFlag,
})

/**
 * `type` is any text here, so it is the element's key in an entry that selects this schema, not
 * its type. The fields the application ignores still have to be listed, because a strict object
 * fails on keys it doesn't know. Removing `progress`, for example, would make entries that contain
 * it invalid.
 */
export const DetailsElementSchema = z.strictObject({
  type: text,
  texts: DetailsTextsSchema,
  components: z.optional(ComponentsSchema),
  placement: z.optional(PlacementSchema),
  override: z.optional(OverrideSchema),
  ...cmsMetadata,
  // The application doesn't use the fields below.
  progress: z.optional(ProgressSchema),
  button: z.optional(DetailsButtonSchema),
  animation: z.optional(z.strictObject({ type: text, focus: ThemeFocusStateSchema, blur: ThemeFocusStateSchema })),
  image: maybeAnything,
})

/**
 * Derived from the schema, so a change to the fields above reaches the code that uses this type.
 */
export type DetailsDescriptor = Received<z.infer<typeof DetailsElementSchema>>

/** The details of a feed, as an element of the content list. */
export const DetailsRssElementSchema = z.strictObject({
  type: z.literal('RSS Details Standard'),
  texts: DetailsTextsSchema,
  components: z.strictObject(keys(maybeRef, 'button', 'button_2nd', 'modal', 'dropdown')),
  override: z.optional(OverrideSchema),
})
