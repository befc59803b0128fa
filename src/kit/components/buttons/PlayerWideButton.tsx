import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { legibleColorOverImages } from '../../styles/pageColors'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon, type ButtonIconProps } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'
import { getPlayerButtonHeight } from './buttonSizes'

type Props = Omit<ButtonFrameProps, 'children' | 'elementType' | 'disabled'> &
  ButtonIconProps & {
    styling: ButtonStyling
    /** Text key of the label. */
    text?: string
  }

/** A player control that can have a label beside its icon. */
export const PlayerWideButton = memo(function PlayerWideButton(props: Props) {
  const { styling, icon, customIcon, isLoading, text, accessibilityLabel, style, ...press } = props
  const { box, ...look } = buttonLook(styling)
  const color = legibleColorOverImages(look.color)
  const label = text ? getTranslation(text) : ''
  const height = getPlayerButtonHeight()
  return (
    <ButtonFrame
      {...press}
      elementType="Players"
      accessibilityLabel={accessibilityLabel ?? label}
      style={[
        {
          flexDirection: 'row',
          gap: s(10),
          height,
          minWidth: height,
          marginLeft: s(5),
          paddingHorizontal: s(label && !isPhone() ? 20 : 10),
          borderRadius: box.borderRadius,
          backgroundColor: 'rgba(255, 255, 255, 0.1)',
        },
        style,
      ]}
    >
      <ButtonIcon
        icon={icon}
        customIcon={customIcon}
        isLoading={isLoading}
        color={color}
        sizeClass={isPhone() ? 'text-3xl' : 'text-lg'}
      />
      {label && (
        <Text
          numberOfLines={1}
          style={{
            color: styling.texts?.title_color || color,
            fontSize: getFontSize(isPhone() ? 'text-2xl' : 'text-base'),
          }}
        >
          {label}
        </Text>
      )}
    </ButtonFrame>
  )
})
