import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { View } from '../../focus/primitives'
import { useFocusStyles } from '../../styles/focusStyles'
import { Icon } from '../Icon'
import { Pressable } from '../Pressable'

type Props = {
  testID: string
  focusKey?: string
  accessibilityLabel: string
  icon: IconDefinition
  size: number
  color: string | undefined
  /** It is a square as high as the field. */
  edge: number
  borderRadius: number
  onPress: () => void
}

/** A button at the end of a text field. */
export function FieldButton({ icon, size, color, edge, borderRadius, focusKey, ...press }: Props) {
  return (
    <Pressable
      {...press}
      animatorOptions={useFocusStyles({ elementType: 'Buttons' })}
      focusOptions={{ focusKey }}
      style={{
        width: edge,
        height: '100%',
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius,
      }}
    >
      <View className="field-button-icon">
        <Icon icon={icon} color={color} size={size} />
      </View>
    </Pressable>
  )
}
