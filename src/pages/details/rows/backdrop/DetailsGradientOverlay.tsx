// The gradient between the backdrop and the texts.
import { s } from '../../../../base/app/layout/sizes'
import { useOrientation } from '../../../../base/app/layout/windowDimensions'
import { GradientOverlay } from '../../../../kit/components/gradients/GradientOverlay'
import type { GradientType } from '../../../../kit/components/gradients/types'
import { StyleSheet, View } from '../../../../kit/focus/primitives'

type Props = {
  type: GradientType
  /** "infoOverlay" adds the same gradient from the opposite side, for texts that cover the whole image. */
  variant?: 'standard' | 'infoOverlay'
}

const PORTRAIT_OFFSET = 150
const FLIPPED = { transform: 'rotate(180deg)' }

export function DetailsGradientOverlay({ type, variant = 'standard' }: Props) {
  const offset = useOrientation() === 'portrait' ? Math.round(s(PORTRAIT_OFFSET)) : 0
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, { overflow: 'hidden' }]}>
      <GradientOverlay type={type} style={{ top: -offset, bottom: offset }} />
      {variant === 'infoOverlay' && <GradientOverlay type={type} style={FLIPPED} />}
      {offset > 0 && (
        <GradientOverlay type={type} style={{ ...FLIPPED, top: `calc(100% - ${offset}px)`, height: '100%' }} />
      )}
    </View>
  )
}
