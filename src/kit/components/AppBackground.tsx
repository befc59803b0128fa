import { useStickyPerfFlags } from '../../base/app/performance/performanceFlags'
import { StyleSheet, View } from '../focus/primitives'
import type { BackgroundSpec } from '../styles/branding'
import { Image } from './images/Image'

type Props = {
  background: BackgroundSpec
  isScreenBackground: boolean
}

export function AppBackground({ background, isScreenBackground }: Props) {
  const { gradients } = useStickyPerfFlags()
  if (background.kind === 'image') {
    return <Image uri={background.uri} decoding="sync" testID="app_background" style={fill} />
  }
  const { color1, color2 } = background
  const direction = isScreenBackground ? 'to right' : 'to bottom'
  return (
    <View
      style={
        gradients === 'flat'
          ? { ...fill, backgroundColor: color2 }
          : { ...fill, backgroundImage: `linear-gradient(${direction}, ${color1}, ${color2})` }
      }
    />
  )
}

const fill = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' } as const
