import type { ReactNode } from 'react'
import { type Style, View } from '../../../kit/focus/primitives'
import './guideRowsArea.css'

type Props = { testID: string; minHeight: number; style?: Style; children: ReactNode }

/** The area of a guide's rows, which fills the rest of the page. `minHeight`: for pages that scroll as a whole. */
export const GuideRowsArea = ({ testID, minHeight, style, children }: Props) => (
  <View
    testID={testID}
    className="guide-rows-area"
    style={[{ flexGrow: 1, '--min-height': `${minHeight}px` } as Style, style]}
  >
    {children}
  </View>
)
