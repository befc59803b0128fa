import type { ReactNode } from 'react'
import { type Style, View } from '../../focus/primitives'
import './guideRowsArea.css'

type Props = { testID: string; leastHeight: number; style?: Style; children: ReactNode }

/** Where a guide's rows stand: what the page leaves. A page that scrolls leaves nothing, and gives them their least. */
export const GuideRowsArea = ({ testID, leastHeight, style, children }: Props) => (
  <View
    testID={testID}
    className="rows-room"
    style={[{ flexGrow: 1, '--least-height': `${leastHeight}px` } as Style, style]}
  >
    {children}
  </View>
)
