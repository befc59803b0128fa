import type { ReactNode } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { Text } from './Text'

type Props = { size: string; color?: string; bold?: boolean; testID?: string; children: ReactNode }

export function CentredText({ size, color = ON_PAGE_COLOR, bold, testID, children }: Props) {
  const fontSize = getFontSize(size)
  const style = {
    color,
    fontSize,
    lineHeight: fontSize * 1.4,
    fontWeight: bold ? 700 : 400,
    textAlign: 'center',
  } as const
  return (
    <Text testID={testID} style={style}>
      {children}
    </Text>
  )
}
