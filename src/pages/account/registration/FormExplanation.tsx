import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'

type Props = { name: string; buttonId: string | undefined; children: string }

export function FormExplanation({ name, buttonId, children }: Props) {
  const { box, color } = buttonLookById(buttonId)
  return (
    <View
      testID={`${name}_explanation_view_container`}
      style={{ padding: s(12), borderRadius: box.borderRadius, backgroundColor: 'rgba(255, 255, 255, 0.06)' }}
    >
      <Text style={{ color, fontSize: getFontSize('text-base'), textAlign: 'center' }}>{children}</Text>
    </View>
  )
}
