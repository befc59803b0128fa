import { Image } from '../../components/images/Image'
import { StyleSheet, View } from '../../focus/primitives'

type Props = {
  uri: string
  blurRadius: number
  transpBlurRadius: number
  borderRadius: number
  /** How much it is darkened, so that white texts stay legible over a light cover. */
  shade?: number
}

/** A cover as the blurred ground of a bar. A strong blur thins out at the edges, where the weak one shows through. */
export function BlurredCover({ uri, blurRadius, transpBlurRadius, borderRadius, shade = 0.3 }: Props) {
  return (
    <View pointerEvents="none" style={[GROUND, { borderRadius }]}>
      {transpBlurRadius !== blurRadius && <Image uri={uri} style={blurred(transpBlurRadius)} />}
      <Image uri={uri} style={blurred(blurRadius)} />
      <View style={[StyleSheet.absoluteFill, { backgroundColor: `rgba(0, 0, 0, ${shade})` }]} />
    </View>
  )
}

/** Larger than the bar, so that most of the thinning lies outside it. */
function blurred(radius: number) {
  const side = `calc(100% + ${3 * radius}px)`
  const place = { position: 'absolute', top: -1.5 * radius, left: -1.5 * radius, width: side, height: side } as const
  return { ...place, filter: `blur(${radius}px)` }
}

const { GROUND } = StyleSheet.create({
  // On a layer of its own, so that it isn't blurred anew for what moves over it.
  GROUND: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: '#000000', willChange: 'transform' },
})
