import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { isPhone, isTV, isWeb } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { useFocusStyles } from '../../../kit/styles/focusStyles'

type Props = Pick<ButtonFrameProps, 'hasPreferredFocus' | 'focusOptions' | 'onPress'> & {
  labelKey: string
  icon?: IconDefinition
  /** Gives the button the colours of a focused one, if the theme has them. */
  forceActiveColor?: boolean
  isLandscape: boolean
}

export function UpsellButton({ labelKey, icon, forceActiveColor, isLandscape, ...rest }: Props) {
  const look = buttonLookById(useAppStore(state => state.application.authentication?.login?.components?.button?._id))
  const { focus } = useFocusStyles({ elementType: 'Buttons' })
  const active = forceActiveColor && focus.backgroundColor ? focus : undefined
  const color = active?.textColor || look.color
  const label = getTranslation(labelKey)
  const fontSize = getFontSize('text-lg')
  const size = isPhone()
    ? { flex: 1, minHeight: s(isLandscape ? 65 : 35) }
    : {
        minHeight: s(isTV() ? 45 : 35),
        ...(isTV() || isWeb() ? { width: s(isTV() ? 140 : 180) } : { paddingHorizontal: s(16) }),
      }
  return (
    <ButtonFrame
      {...rest}
      testID={`upsell_${label}`}
      accessibilityLabel={label}
      style={[
        look.box,
        size,
        { flexDirection: 'row', gap: s(5), backgroundColor: active?.backgroundColor ?? '#222222' },
      ]}
    >
      {icon && <Icon icon={icon} size={fontSize} color={color} />}
      <Text testID={`upsell_${label}_text_label`} numberOfLines={1} style={[look.label, { color, fontSize }]}>
        {label}
      </Text>
    </ButtonFrame>
  )
}
