// Darkens the backdrop under the texts. Upright, it is darkest a little above the lower edge, where the texts stand.
import { s } from '../../../app/layout/sizes'
import { useOrientation } from '../../../app/layout/windowDimensions'
import { GradientOverlay } from '../../../components/gradients/GradientOverlay'
import type { GradientType } from '../../../components/gradients/gradientTypes'
import { StyleSheet, View } from '../../../focus/primitives'

type Props = {
  type: GradientType
  /** "infoOverlay": texts stand all over the picture, so it is darkened from the other side too. */
  variant?: 'standard' | 'infoOverlay'
}

const UPRIGHT_RAISE = 150
const TURNED = { transform: 'rotate(180deg)' }

export function DetailsGradientOverlay({ type, variant = 'standard' }: Props) {
  const raise = useOrientation() === 'portrait' ? Math.round(s(UPRIGHT_RAISE)) : 0
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, { overflow: 'hidden' }]}>
      <GradientOverlay type={type} style={{ top: -raise, bottom: raise }} />
      {variant === 'infoOverlay' && <GradientOverlay type={type} style={TURNED} />}
      {raise > 0 && (
        <GradientOverlay type={type} style={{ ...TURNED, top: `calc(100% - ${raise}px)`, height: '100%' }} />
      )}
    </View>
  )
}
