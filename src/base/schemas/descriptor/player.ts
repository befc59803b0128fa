// The look of a player, and the operator's video ads.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeText, text } from '../fieldTypes'
import type { Received } from '../parse'
import { maybeRef } from './shared'
import { HeroTextsSchema, OverrideSchema, twoTextLines } from './styling'

/** The element of a video, audio or feed player. */
export const PlayerElementSchema = z.strictObject({
  type: text,
  texts: HeroTextsSchema,
  list: z.optional(
    z.strictObject({
      general: z.strictObject(keys(maybeText, 'background_color', 'background_color_1', 'background_color_2')),
      texts: z.strictObject(twoTextLines),
    }),
  ),
  settings: z.nullish(z.looseObject({ on_exit_behavior: z.optional(z.enum(['ask', 'continue', 'stop'])) })),
  override: z.optional(OverrideSchema),
  components: z.optional(
    z.strictObject({
      ...keys(maybeRef, 'button', 'button_2nd', 'button_3rd', 'button_4th'),
      ...keys(maybeRef, 'input', 'more_grid', 'modal', 'keyboard', 'dropdown'),
      show_more: maybeFlag,
    }),
  ),
  _id: maybeText,
})

/**
 * Follows the schema through `z.infer`, so a field added to `PlayerElementSchema` reaches this
 * type by itself. The element is strict and refuses keys it doesn't name, but `settings` is loose:
 * `{ on_exit_behavior: 'ask', other: 1 }` passes there, while `on_exit_behavior: 'pause'` fails.
 * Only `settings` is declared nullish here. `list`, `override` and `components` may be absent but
 * not null, so code that reads `settings` must handle null too.
 */
export type PlayerDescriptor = Received<z.infer<typeof PlayerElementSchema>>

/** The operator's settings for video ads. */
export const CastoolaVastSchema = z.looseObject({
  ...keys(maybeText, 'publisher_id', 'type', 'occurrence'),
  types: z.optional(z.array(z.looseObject({ name: maybeText }))),
  single: maybeFlag,
})
