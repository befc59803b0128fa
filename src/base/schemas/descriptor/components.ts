// The component library: named styles that pages and elements refer to by `_id`.
import * as z from 'zod/mini'
import { flag, keys, maybeFlag, maybeNumber, maybeText, number, text } from '../fieldTypes'
import { BaseComponentRefsSchema, maybeRef } from './shared'

/**
 * A plain shape, not a schema, so that the strict objects below can spread it among their own
 * fields. A field added here becomes required in buttons, inputs, modals and dropdowns alike.
 */
const box = {
  ...keys(text, 'background_color', 'border_color'),
  ...keys(number, 'border_radius', 'border_width'),
}

export const ButtonComponentSchema = z.strictObject({
  ...box,
  text_color: text,
  text_bold: flag,
  border_margin: maybeNumber,
  ...keys(maybeText, 'name', '_id'),
})

/**
 * These repeat fields of a button, but from the `maybe` groups, so an override can name just what
 * it changes. Keyboards use the shape as it is, and inputs add three more texts to it.
 */
const keyOverrides = {
  ...keys(maybeText, 'background_color', 'border_color', 'text_color', '_id'),
  ...keys(maybeNumber, 'border_radius', 'border_width', 'border_margin'),
  text_bold: maybeFlag,
}

/**
 * The check is strict about spelling too: `input_overides` is the accepted key, and any other form
 * of it counts as an unknown key and fails the input.
 */
const InputComponentSchema = z.strictObject({
  ...box,
  ...keys(text, 'name', 'text_color', 'placeholder_color', 'icon_color'),
  text_bold: flag,
  components: BaseComponentRefsSchema,
  input_overides: z.optional(
    z.strictObject({ ...keyOverrides, ...keys(maybeText, 'icon_color', 'placeholder_color', 'text_size') }),
  ),
  _id: maybeText,
})

/**
 * `button_overides` takes `keyOverrides` without additions, so an `icon_color` that passes in an
 * input's overrides fails here.
 */
const KeyboardComponentSchema = z.strictObject({
  ...keys(text, 'name', 'background_color'),
  components: BaseComponentRefsSchema,
  button_overides: z.optional(z.strictObject(keyOverrides)),
  _id: maybeText,
})

/**
 * `subtext_color` and `sub_text_color` are separate keys. The first is required and the second
 * isn't, and one can't stand in for the other.
 */
const ModalComponentSchema = z.strictObject({
  ...box,
  ...keys(text, 'name', 'title_color', 'subtext_color'),
  ...keys(flag, 'title_bold', 'subtext_bold'),
  components: BaseComponentRefsSchema,
  ...keys(maybeText, 'header_color', 'text_color', 'sub_text_color', '_id'),
  ...keys(maybeFlag, 'text_bold', 'sub_text_bold'),
})

/**
 * Unlike the other components that have `components`, a switch may leave it out.
 */
const SwitchComponentSchema = z.strictObject({
  ...keys(text, 'name', 'background_color', 'selected_color', 'toggle_color', 'text_color'),
  text_bold: flag,
  components: z.optional(BaseComponentRefsSchema),
  _id: maybeText,
})

const DropdownComponentSchema = z.strictObject({
  ...box,
  name: text,
  components: BaseComponentRefsSchema,
  border_margin: maybeNumber,
  ...keys(maybeText, 'text_color', '_id'),
  text_bold: maybeFlag,
})

/**
 * All six lists must be present, though an empty list passes. One invalid component makes the
 * whole library invalid, because nothing here drops single items as the entry lists of a screen
 * do.
 */
export const AppComponentsSchema = z.strictObject({
  keyboards: z.array(KeyboardComponentSchema),
  modals: z.array(ModalComponentSchema),
  switches: z.array(SwitchComponentSchema),
  dropdowns: z.array(DropdownComponentSchema),
  buttons: z.array(ButtonComponentSchema),
  inputs: z.array(InputComponentSchema),
  ...keys(maybeRef, 'modal', 'keyboard', 'dropdown'),
})
