import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'

/** A glowing line in the colour of the focus. */
export function NeonLine({ width }: { width: number }) {
  const { borderColor } = useFocusStyles({ elementType: 'Rails' }).focus
  return (
    <View testID="sleek_landscape_view_container_7">
      <svg width={width} height={20} aria-hidden="true">
        <filter id="neonGlow" filterUnits="userSpaceOnUse">
          <feGaussianBlur stdDeviation={3} />
        </filter>
        <rect x={2} y={7} width={Math.max(0, width - 5)} height={5} fill={borderColor} filter="url(#neonGlow)" />
      </svg>
    </View>
  )
}
