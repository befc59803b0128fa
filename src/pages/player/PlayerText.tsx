import { getFontSize } from '../../base/app/layout/fontSize'
import { Text } from '../../kit/components/texts/Text'
import type { TextProps } from '../../kit/focus/primitives'

/** Text for dark backgrounds. */
export function PlayerText({ size, bold, style, ...text }: TextProps & { size: string; bold?: boolean }) {
  const fontSize = getFontSize(size)
  return (
    <Text
      {...text}
      style={[{ color: '#ffffff', fontSize, lineHeight: 1.3 * fontSize, fontWeight: bold ? 'bold' : 'normal' }, style]}
    />
  )
}
