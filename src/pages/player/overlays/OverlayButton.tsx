import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import { type ButtonStyling, buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'

type Props = Omit<ButtonFrameProps, 'children'> & { styling: ButtonStyling; label: string }

export function OverlayButton({ styling, label, style, ...button }: Props) {
  const look = buttonLook(styling)
  return (
    <ButtonFrame
      {...button}
      accessibilityLabel={label}
      style={[look.box, { height: s(40), paddingHorizontal: s(24) }, style]}
    >
      <Text
        numberOfLines={1}
        style={[
          look.label,
          { fontSize: getFontSize(isPhone() ? 'text-sm' : 'text-base'), fontVariantNumeric: 'tabular-nums' },
        ]}
      >
        {label}
      </Text>
    </ButtonFrame>
  )
}
