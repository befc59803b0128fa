/*
 * Renders a dialog button of fixed height that swaps its translated label for a spinner while
 * loading. Unlike in `FormButton`, loading also disables it, which blocks a second press during
 * the action.
 */
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonSpinner } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'
import { getFormButtonHeight } from './buttonSizes'

type Props = Pick<
  ButtonFrameProps,
  'onPress' | 'disabled' | 'focusOptions' | 'hasPreferredFocus' | 'style' | 'testID'
> & {
  styling: ButtonStyling
  labelKey: string
  loading?: boolean
}

/** The button can have the focus even while it is disabled or loading. */
export function ModalButton({ styling, labelKey, loading, disabled, style, ...rest }: Props) {
  const look = buttonLook(styling)
  // Label and spinner share this class, so both follow the larger size on phones.
  const sizeClass = isPhone() ? 'text-lg' : 'text-base'
  const label = getTranslation(labelKey)
  // The label stays the accessible name while the spinner is shown. The caller's style comes last
  // and can override the theme's box.
  return (
    <ButtonFrame
      {...rest}
      disabled={disabled || loading}
      accessibilityLabel={label}
      style={[{ height: getFormButtonHeight(), paddingHorizontal: s(10) }, look.box, style]}
    >
      {loading ? (
        <ButtonSpinner color={look.color} sizeClass={sizeClass} />
      ) : (
        <Text numberOfLines={1} style={[look.label, { fontSize: getFontSize(sizeClass) }]}>
          {label}
        </Text>
      )}
    </ButtonFrame>
  )
}
