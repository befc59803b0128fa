import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { usePickerDesign } from '../picker/look'

type Props<Value> = {
  label: string
  subtitle?: string
  value: Value
  selected: boolean
  onSelect: (value: Value) => void
  focusKey: string
  testID: string
  /** Whether the pill fills its cell. */
  stretch?: boolean
  minWidth?: number
}

/** One of several options, which are shown side by side. */
export const SelectablePill = memo(Pill) as typeof Pill

function Pill<Value>(props: Props<Value>) {
  const { label, subtitle, value, selected, onSelect, focusKey, testID, stretch, minWidth } = props
  const button = buttonLookById(usePickerDesign()?.components?.button?._id)
  const chosen = useGlobalStyles().getSelected('Menus')
  const text = selected ? { color: chosen.text_color, fontWeight: chosen.text_bold ? 'bold' : 'normal' } : button.label
  const size = isPhone() ? { label: 'text-base', subtitle: 'text-sm' } : { label: 'text-sm', subtitle: 'text-xs' }
  return (
    <ButtonFrame
      testID={testID}
      accessibilityLabel={label}
      role="radio"
      aria-checked={selected}
      focusOptions={{ focusKey }}
      onPress={() => onSelect(value)}
      style={[
        button.box,
        {
          flexDirection: 'column',
          width: stretch ? '100%' : undefined,
          minWidth,
          paddingHorizontal: s(16),
          paddingVertical: s(10),
        },
        selected && { backgroundColor: chosen.background_color },
      ]}
    >
      <Text
        numberOfLines={1}
        style={[text, { maxWidth: '100%', fontSize: getFontSize(size.label), textAlign: 'center' }]}
      >
        {label}
      </Text>
      {subtitle && (
        <Text style={[text, { marginTop: s(4), fontSize: getFontSize(size.subtitle), textAlign: 'center' }]}>
          {subtitle}
        </Text>
      )}
    </ButtonFrame>
  )
}
