import type { CSSProperties } from 'react'
import { isWeb } from '../../base/app/device/platform'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { type Style, toCss } from '../focus/style'
import { supportedFonts } from './fonts'
import { memoized } from './memoized'

type Weight = CSSProperties['fontWeight']

/** The CSS font for a family in a weight. */
export function fontOf(family: string, weight?: Weight): { fontFamily: string; fontWeight: Weight } {
  const [regular, bold] = [`${family}-Regular`, `${family}-Bold`]
  const isBold = weight === 'bold' || Number(weight) >= 600
  if (isBold && supportedFonts.includes(bold)) return { fontFamily: `${bold}, sans-serif`, fontWeight: 'normal' }
  // For a family without a bold file, the browser itself makes the letters bolder.
  return { fontFamily: `${supportedFonts.includes(regular) ? regular : family}, sans-serif`, fontWeight: weight }
}

/**
 * The style of a text in the application's font. Inside a focused element that recolours its content, the text takes
 * that element's colour.
 */
export const textStyle = (style: Style): CSSProperties => themed(toCss(style), deviceStore.getState().fontFamily)

const themed = memoized((own: CSSProperties | undefined, family: string): CSSProperties => {
  const { textShadow, ...rest } = own ?? {}
  return {
    ...rest,
    ...(!isWeb() && textShadow !== undefined && { textShadow }),
    ...fontOf(family, own?.fontWeight),
    // A text without a colour of its own inherits that of the element around it.
    color: own?.color ? `var(--content-color, ${own.color})` : 'var(--content-color)',
  }
})
