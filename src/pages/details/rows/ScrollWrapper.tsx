import type { ReactNode } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { type Style, View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'

/** A scroll view, or on televisions a plain box, which has the `style`. */
export const ScrollWrapper = ({ style, children }: { style?: Style; children: ReactNode }) =>
  isTV() ? (
    <View style={style}>{children}</View>
  ) : (
    <ScrollView testID="scrollwrapper_scrollview_element">{children}</ScrollView>
  )
