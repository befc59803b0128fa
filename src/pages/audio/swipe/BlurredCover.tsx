import { Image } from '../../../kit/components/images/Image'
import { StyleSheet, View } from '../../../kit/focus/primitives'

type Props = {
  uri: string
  blurRadius: number
  transpBlurRadius: number
  borderRadius: number
  /** How much the cover is darkened, from 0 to 1. */
  shade?: number
}

/**
 * A cover as a blurred background. A strong blur is transparent at its edges, where the weaker one shows through.
 */
export function BlurredCover({ uri, blurRadius, transpBlurRadius, borderRadius, shade = 0.3 }: Props) {
  return (
    <View pointerEvents="none" style={[BACKGROUND, { borderRadius }]}>
      {transpBlurRadius !== blurRadius && <Image uri={uri} style={blurred(transpBlurRadius)} />}
      <Image uri={uri} style={blurred(blurRadius)} />
      <View style={[StyleSheet.absoluteFill, { backgroundColor: `rgba(0, 0, 0, ${shade})` }]} />
    </View>
  )
}

/** The image is larger than its box: blurring makes its edges transparent. */
function blurred(radius: number) {
  const side = `calc(100% + ${3 * radius}px)`
  const box = { position: 'absolute', top: -1.5 * radius, left: -1.5 * radius, width: side, height: side } as const
  return { ...box, filter: `blur(${radius}px)` }
}

const { BACKGROUND } = StyleSheet.create({
  // In its own compositor layer, the background isn't blurred again when something moves over it.
  BACKGROUND: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: '#000000', willChange: 'transform' },
})
