import type { ReactNode } from 'react'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { useProviderLogoBarHeight } from '../../../kit/components/badges/ProviderLogoBar'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { OVER_IMAGE_COLORS } from '../../../kit/styles/pageColors'
import type { Tile } from '../useTile'

type Props = {
  tile: Pick<Tile, 'data' | 'sizing'>
  padding: number
  /** Reserves no space for the provider's logo bar. */
  hidesProviderBar?: boolean
  gradient?: string
  testID?: string
  children: ReactNode
}

const BOTTOM_GRADIENT = 'linear-gradient(transparent 60%, rgba(0,0,0,0.8))'

/** Texts at the bottom of an image or video, on a dark gradient or an even shade. */
export function TextScrim({ tile, padding, hidesProviderBar, gradient = BOTTOM_GRADIENT, testID, children }: Props) {
  const providerBarHeight = useProviderLogoBarHeight(hidesProviderBar ? undefined : tile.data.provider, tile.sizing)
  const background = getPerfFlags().gradients === 'flat' ? 'rgba(0,0,0,0.45)' : gradient
  const layout = { justifyContent: 'flex-end', padding, paddingBottom: padding + providerBarHeight }
  return (
    <View testID={testID} style={[StyleSheet.absoluteFill, OVER_IMAGE_COLORS, layout, { background }]}>
      {children}
    </View>
  )
}
