import type { ReactNode } from 'react'
import { isTV } from '../../app/device/platform'
import { type Style, View } from '../../focus/primitives'
import { ScrollView } from '../../focus/scrolling/ScrollView'

/** Scrolls under a finger or a wheel. On a television it is a plain box, which alone takes the `style`. */
export const ScrollWrapper = ({ style, children }: { style?: Style; children: ReactNode }) =>
  isTV() ? (
    <View style={style}>{children}</View>
  ) : (
    <ScrollView testID="scrollwrapper_scrollview_element">{children}</ScrollView>
  )
