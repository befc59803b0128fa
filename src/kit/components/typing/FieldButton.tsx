import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { View } from '../../focus/primitives'
import { ButtonFrame } from '../buttons/ButtonFrame'
import { Icon } from '../icons/Icon'

type Props = {
  testID: string
  focusKey?: string
  accessibilityLabel: string
  icon: IconDefinition
  size: number
  color: string | undefined
  /** Width of the button: the height of the field. */
  edge: number
  borderRadius: number
  onPress: () => void
}

export const FieldButton = ({ icon, size, color, edge, borderRadius, focusKey, ...press }: Props) => (
  <ButtonFrame {...press} focusOptions={{ focusKey }} style={{ width: edge, height: '100%', borderRadius }}>
    <View className="field-button-icon">
      <Icon icon={icon} color={color} size={size} />
    </View>
  </ButtonFrame>
)
