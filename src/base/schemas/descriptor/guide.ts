// The element of a TV guide, in any of its layouts.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeNumber, maybeText } from '../fieldTypes'
import type { Received } from '../parse'

/**
 * Makes a part of the guide that may be missing and may have further members. The type parameter
 * keeps the exact shape, so the inferred type still knows the named fields.
 */
const block = <Shape extends z.core.$ZodLooseShape>(shape: Shape) => z.optional(z.looseObject(shape))

const box = {
  ...keys(maybeText, 'backgroundColor', 'borderColor', 'activeColor'),
  ...keys(maybeNumber, 'borderWidth', 'borderRadius'),
}

/**
 * Loose at each level, so settings that aren't named here survive parsing instead of failing the
 * guide. The three layouts in the content table share this schema, which is why `type` isn't a
 * fixed value.
 */
export const GuideElementSchema = z.looseObject({
  type: maybeText,
  tvguide: block({
    backgroundColor: maybeText,
    ...keys(maybeNumber, 'margin_top', 'margin_bottom'),
    timeline: block(keys(maybeText, 'backgroundColor', 'color')),
    cell: block({ ...box, ...keys(maybeText, 'titleColor', 'timeColor') }),
    cellLive: block({ ...box, color: maybeText }),
    channelLine: block(keys(maybeText, 'backgroundColor', 'textColor')),
    marker: block({ backgroundColor: maybeText }),
  }),
  infobar: block({ texts: block({ title_bold: maybeFlag, title_color: maybeText }) }),
  components: block(keys(block({ _id: maybeText }), 'dropdown', 'input', 'button')),
})

export type GuideStyling = Received<z.output<typeof GuideElementSchema>>
