import { useState } from 'react'
import { memo } from '../../../base/app/layout/layoutMemo'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { type Style, StyleSheet, View } from '../../focus/primitives'
import { isVisibleColor } from '../../styles/colors'
import { usePageBackgroundColor } from '../../styles/pageColors'
import { gradientImage } from './shapes'
import { flatScrimColor, GRADIENT_TYPES, type GradientType, gradientColor } from './types'

type Props = {
  type: GradientType
  /** By default the overlay covers its parent. */
  style?: Style
  /** Uses the theme's separate colour for inline heroes, if there is one. */
  inline?: boolean
  color?: string
}

export const GradientOverlay = memo(function GradientOverlay({ type, style, inline = false, color: override }: Props) {
  const [colors] = useState(getClientColors)
  const isFlat = useStickyPerfFlags().gradients === 'flat'
  const isPortrait = useOrientation() === 'portrait'
  const { landscape, portrait = landscape } = GRADIENT_TYPES[type]
  const color = gradientColor(type, colors, { override, inline, page: usePageBackgroundColor() })
  if (isFlat)
    return (
      <View pointerEvents="none" style={[StyleSheet.absoluteFill, style, { backgroundColor: flatScrimColor(color) }]} />
    )
  if (!color || !isVisibleColor(color)) return null
  return (
    <View
      testID="gradient_mask_image"
      pointerEvents="none"
      style={[
        StyleSheet.absoluteFill,
        style,
        { backgroundImage: gradientImage(isPortrait ? portrait : landscape, color) },
      ]}
    />
  )
})
