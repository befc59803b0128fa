// The main menu's layout and look, once for each class of device.
import * as z from 'zod/mini'
import { flag, keys, maybeText, text } from '../fieldTypes'
import { maybeRef } from './shared'

const NavigatorTypeSchema = z.enum([
  'Bottom Menu',
  'Left Menu',
  'Top Menu',
  'Drawer',
  'Split',
  'Split Menu',
  'Split Top + Bottom',
  'Top Left Menu',
])

// The flags of the clock are texts: "true" or "false".
const NavigatorClockSchema = z.strictObject({
  ...keys(text, 'time_color', 'time_bold', 'date_color', 'date_bold', 'show_time', 'show_date'),
  ...keys(maybeText, 'time_size', 'date_size'),
})

const NavigatorGeneralSchema = z.strictObject({
  ...keys(text, 'background_color1', 'background_color2', 'background_closed'),
  background_width: maybeText,
})

const distance = z.number().check(z.nonnegative())

// Margins and corner radii of the menu bars, by the bar's name, such as "top_menu".
const NavigatorStylesSchema = z.record(
  text,
  z.strictObject({
    ...keys(distance, 'margin_top', 'margin_right', 'margin_bottom', 'margin_left'),
    ...keys(distance, 'radius_tl', 'radius_tr', 'radius_br', 'radius_bl'),
  }),
)

const NavigatorSchema = z.strictObject({
  type: NavigatorTypeSchema,
  clock: NavigatorClockSchema,
  general: NavigatorGeneralSchema,
  general_top: z.optional(NavigatorGeneralSchema),
  styles: z.optional(NavigatorStylesSchema),
  styles_top: z.optional(NavigatorStylesSchema),
  density: z.optional(z.enum(['compact', 'full'])),
  show_menu_icons: z.nullish(flag),
  components: z.strictObject({ button: maybeRef, _id: maybeText }),
  split_top_position: maybeText,
})

export const NavigatorsSchema = z.strictObject({
  ...keys(NavigatorSchema, 'mobile', 'tablet', 'television', 'browser'),
  carplay: z.optional(NavigatorSchema),
})
