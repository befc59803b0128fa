import { getFontSize } from '../../../base/app/layout/fontSize'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { StyleRecord } from '../../../kit/focus/primitives'
import { parseMeasures } from '../../../kit/styles/measures'
import { memoized } from '../../../kit/styles/memoized'
import { legibleColorOverImages, ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { lineGap } from '../../../kit/styles/tileMeasures'

const line = (size: string, color: string, bold: boolean | undefined): StyleRecord => ({
  color,
  fontSize: getFontSize(size),
  fontWeight: bold ? 'bold' : 'normal',
})

/** With "on image", the colours of a light theme are made legible on a dark gradient. */
export const tileTextStyles = memoized((stored: RailDescriptor['texts'], surface?: 'on image') => {
  const texts = parseMeasures(stored ?? {})
  const colorOf = (color: string | undefined) =>
    surface ? legibleColorOverImages(color || ON_PAGE_COLOR) : color || ON_PAGE_COLOR
  const [titleColor, subtextColor] = [colorOf(texts.title_color), colorOf(texts.subtext_color)]
  const spacing = { marginTop: lineGap() }
  return {
    texts,
    title: line('text-base', titleColor, texts.title_bold),
    subtext: { ...line('text-sm', subtextColor, texts.subtext_bold), ...spacing },
    subsubtext: { ...line('text-xs', subtextColor, texts.subsubtext_bold), ...spacing },
    progress: spacing,
  }
})
