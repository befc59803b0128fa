import type { ReactNode } from 'react'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { useProviderLogoBarHeight } from '../../components/badges/ProviderLogoBar'
import { StyleSheet, View } from '../../focus/primitives'
import { OVER_PICTURE_COLORS } from '../../styles/pageColors'
import type { Tile } from '../useTile'

type Props = {
  tile: Pick<Tile, 'data' | 'sizing'>
  padding: number
  /** The provider's strip takes no room. */
  isBare?: boolean
  gradient?: string
  testID?: string
  children: ReactNode
}

const LOWER_PART = 'linear-gradient(transparent 60%, rgba(0,0,0,0.8))'

/** Texts at the foot of a picture or a video, which is shaded for them: evenly on a slow device. */
export function TextScrim({ tile, padding, isBare, gradient = LOWER_PART, testID, children }: Props) {
  const strip = useProviderLogoBarHeight(isBare ? undefined : tile.data.provider, tile.sizing)
  const background = getPerfFlags().gradients === 'flat' ? 'rgba(0,0,0,0.45)' : gradient
  const place = { justifyContent: 'flex-end', padding, paddingBottom: padding + strip }
  return (
    <View testID={testID} style={[StyleSheet.absoluteFill, OVER_PICTURE_COLORS, place, { background }]}>
      {children}
    </View>
  )
}
