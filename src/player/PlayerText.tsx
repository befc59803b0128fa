import { getFontSize } from '../app/layout/fontSize'
import { Text } from '../components/texts/Text'
import type { TextProps } from '../focus/primitives'

/** White, whatever the theme says: it stands over a picture or over black. */
export function PlayerText({ size, bold, style, ...text }: TextProps & { size: string; bold?: boolean }) {
  const fontSize = getFontSize(size)
  return (
    <Text
      {...text}
      style={[{ color: '#ffffff', fontSize, lineHeight: 1.3 * fontSize, fontWeight: bold ? 'bold' : 'normal' }, style]}
    />
  )
}
