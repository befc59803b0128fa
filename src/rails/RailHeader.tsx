/*
 * Draws the title and the tagline above a rail, each cut to one line, or nothing if both are
 * empty. Texts, colour and weight come from the rail's styling.
 */
import { getFontSize } from '../app/layout/fontSize'
import { s } from '../app/layout/sizes'
import { Text } from '../components/Text'
import { View } from '../focus/primitives'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { isRailColored, RAIL_LINE_HEIGHT, railHeaderLines } from './railHeaderLines'

type Props = { styling: RailDescriptor; offset: number; categoryName?: string }

export function RailHeader({ styling, offset, categoryName }: Props) {
  const { tagline, ...lines } = railHeaderLines(styling)
  // A category's name goes before the rail's own title, and an empty name falls through to it.
  const title = categoryName || lines.title
  if (!title && !tagline) return null
  const color = styling.placement?.title_color || '#ffffff'
  const fontWeight = styling.placement?.title_bold ? 'bold' : 'normal'
  // The line height grows with the font size, so both lines keep the same proportions.
  const line = (text: string, size: string) => {
    const fontSize = getFontSize(size)
    return (
      <Text numberOfLines={1} style={{ color, fontWeight, fontSize, lineHeight: fontSize * RAIL_LINE_HEIGHT }}>
        {text}
      </Text>
    )
  }
  return (
    <View style={{ marginLeft: offset, marginTop: isRailColored(styling) ? s(12) : 0, marginBottom: s(8) }}>
      {title && line(title, 'text-xl')}
      {tagline && line(tagline, 'text-sm')}
    </View>
  )
}
