import { getFontSize } from '../../../app/layout/fontSize'
import { Text } from '../../../components/texts/Text'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { FocusPressable } from '../../../focus/FocusPressable'
import { getFocusStylesWithOverride } from '../../../styles/focusStyles'

type Props = {
  styling: DetailsStyling
  testID: string
  children: string
  /** Makes it lead somewhere. */
  link?: { testID: string; accessibilityLabel: string; onPress: () => void }
}

/** What is known of a collection, in one line above its rows. */
export function MetaLine({ styling: { texts }, testID, children, link }: Props) {
  const line = (
    <Text
      testID={testID}
      numberOfLines={1}
      style={{
        color: texts?.title_color || '#ffffff',
        fontSize: getFontSize('text-sm'),
        fontWeight: texts?.title_bold ? 'bold' : 'normal',
      }}
    >
      {children}
    </Text>
  )
  if (!link) return line
  return (
    <FocusPressable {...link} focusOptions={{ animator: { type: 'text', textColor: linkFocusColor() } }}>
      {line}
    </FocusPressable>
  )
}

/** A text that stands on the page itself. In the colour for texts on the focused ground it might not be seen there. */
export const linkFocusColor = (): string | undefined => {
  const { backgroundColor, textColor } = getFocusStylesWithOverride('Buttons').focus
  return backgroundColor || textColor
}
