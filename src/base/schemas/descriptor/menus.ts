// The entries of the main menu and the extra menu buttons.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeNumber, maybeText, text } from '../fieldTypes'
import { StoredLocalizedTextSchema } from './shared'

// Labels by language name, which replace the translated name of the entry.
const MenuOverridesSchema = z.record(text, text)

const SubMenuEntrySchema = z.strictObject({
  ...keys(text, 'id', 'name'),
  ...keys(maybeText, 'image', '_id'),
  translations: z.optional(z.array(StoredLocalizedTextSchema)),
})

export const MenuEntrySchema = z.strictObject({
  name: text,
  overrides: z.optional(MenuOverridesSchema),
  ...keys(maybeText, 'logo', 'icon', '_id'),
  hidden: maybeFlag,
  submenu_style: z.optional(z.enum(['square', 'widescreen'])),
  submenus: z.optional(z.array(SubMenuEntrySchema)),
  styling: z.optional(z.strictObject(keys(maybeText, 'image', '_id'))),
})

export const ExtraMenuSchema = z.strictObject({
  name: text,
  overrides: z.optional(MenuOverridesSchema),
  ...keys(maybeText, 'logo', 'icon'),
  ...keys(maybeFlag, 'hidden', 'add_to_top'),
  key: maybeNumber,
})
