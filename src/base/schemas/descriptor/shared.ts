// Building blocks of the descriptor's schemas, such as references to the component library.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeList, maybeNumber, maybeText, number, text } from '../fieldTypes'

export const numberOrText = z.union([number, text])
export const anyRecord = z.record(text, z.unknown())

/** Metadata that the operator's editing system stores with screen elements. */
export const cmsMetadata = { ...keys(maybeText, '_id', 'app_id', 'name', 'createdAt', 'updatedAt'), __v: maybeNumber }

/** Refers to a component of the component library by its `_id`. */
const ComponentRefSchema = z.strictObject({ _id: text })
export const maybeRef = z.optional(ComponentRefSchema)

export const InlineButtonStyleSchema = z.strictObject({
  ...keys(maybeText, 'background_color', 'border_color', 'text_color', 'text_size', '_id'),
  ...keys(maybeNumber, 'border_radius', 'border_width', 'border_margin'),
  text_bold: maybeFlag,
})

const ButtonRefOrInlineSchema = z.union([ComponentRefSchema, InlineButtonStyleSchema])

/** Fields that descriptors may contain beside the references, although the application doesn't use them. */
export const unusedComponents = {
  ...keys(maybeList, 'keyboards', 'modals', 'switches', 'dropdowns', 'buttons', 'inputs'),
  more_grid: maybeRef,
  show_more: maybeFlag,
  _id: maybeText,
}

/** The component styles of one page or element. */
export const BaseComponentRefsSchema = z.strictObject({
  button: z.optional(ButtonRefOrInlineSchema),
  ...keys(maybeRef, 'input', 'switch', 'dropdown', 'modal', 'keyboard'),
  ...unusedComponents,
})

/** The values of `placement_text` for heroes, players and details pages. */
export const TextPlacementSchema = z.enum(['Below', 'Above', 'On Image', 'Hide', ''])

export const LocalizedTextSchema = z.strictObject(keys(text, 'language', 'title'))
/** A `LocalizedTextSchema` that may have an `_id`. */
export const StoredLocalizedTextSchema = z.strictObject({ ...keys(text, 'language', 'title'), _id: maybeText })
