import type { ReactNode } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { Text } from '../components/texts/Text'
import type { StyleRecord } from '../focus/style'
import type { ModalStyle } from '../styles/globalStyles'

type Props = {
  styling: ModalStyle
  size: 'text-base' | 'text-lg' | 'text-xl' | 'text-2xl' | 'text-3xl'
  /** Uses the operator's style for secondary texts. */
  isSubtext?: boolean
  centred?: boolean
  numberOfLines?: number
  style?: StyleRecord
  testID?: string
  children: ReactNode
}

export function ModalText({ styling, size, isSubtext, centred = isPhone(), style, ...props }: Props) {
  const fontSize = getFontSize(size)
  const baseStyle: StyleRecord = {
    color: isSubtext ? styling.subtext_color : styling.title_color,
    fontSize,
    lineHeight: Math.round(fontSize * 1.35),
    fontWeight: (isSubtext ? styling.subtext_bold : styling.title_bold) ? 'bold' : 'normal',
    textAlign: centred ? 'center' : 'left',
  }
  return <Text {...props} style={[baseStyle, style]} />
}
