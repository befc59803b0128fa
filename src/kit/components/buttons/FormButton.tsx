/*
 * Renders the button of a form, with a label or a spinner inside a themed frame and an outer
 * container for margin and dimming. The look is found by the ID of a button component, which is
 * the sign-in page's unless the caller names another. A single `testID` is extended for each part.
 */
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { View } from '../../focus/primitives'
import type { Style } from '../../focus/style'
import { Text } from '../texts/Text'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonSpinner } from './ButtonIcon'
import { buttonLookById } from './buttonLook'
import { getFormButtonHeight } from './buttonSizes'

type Props = Pick<
  ButtonFrameProps,
  'onPress' | 'onFocus' | 'disabled' | 'hasPreferredFocus' | 'disableFocusOnMouseOver' | 'accessibilityLabel' | 'testID'
> & {
  label: string
  /** `label` is the text itself instead of a text key. */
  literalLabel?: boolean
  /** Shows a spinner in place of the label, without disabling the button. */
  isLoading?: boolean
  /**
   * Renders nothing at all, so the button leaves no gap in the form.
   */
  hidden?: boolean
  focusKey?: string
  /**
   * Replaces the default of 90% of the real width on phones and 40% on other devices.
   */
  width?: number
  containerStyle?: Style
  /** The `_id` of the button component that defines the style; by default, that of the sign-in page. */
  buttonId?: string
}

export function FormButton(props: Props) {
  const { label, literalLabel, isLoading, hidden, focusKey, width, ...others } = props
  const { containerStyle, buttonId, disabled, accessibilityLabel, testID, ...rest } = others
  const translate = useTranslation()
  const signInButton = useSignInButtonStyleId()
  // Has to come after the hooks above, since `hidden` can change between renders.
  if (hidden) return null
  const look = buttonLookById(buttonId ?? signInButton)
  const shownLabel = literalLabel ? label : translate(label)
  // Without a `testID` the parts get none either; with "login", the frame becomes "login_action".
  const idOf = (part: string) => testID && `${testID}_${part}`
  // The frame keeps the label as its accessible name while the spinner hides the text. The inner
  // view's minimum height applies to spinner and label alike, and a label that wraps can still
  // make the button taller. The opacity sits on the container, so disabling dims everything in it.
  return (
    <View testID={idOf('view_container')} style={[{ marginTop: s(10), opacity: disabled ? 0.4 : 1 }, containerStyle]}>
      <ButtonFrame
        {...rest}
        testID={idOf('action')}
        disabled={disabled}
        accessibilityLabel={accessibilityLabel ?? shownLabel}
        focusOptions={focusKey ? { focusKey } : undefined}
        style={[look.box, { width: width ?? getRealWidth() * (isPhone() ? 0.9 : 0.4) }]}
      >
        <View
          testID={idOf('text_view_container')}
          style={{ minHeight: getFormButtonHeight(), paddingHorizontal: s(10), justifyContent: 'center' }}
        >
          {isLoading ? (
            <ButtonSpinner color={look.color} sizeClass="text-2xl" />
          ) : (
            <Text
              testID={idOf('text_label')}
              style={[look.label, { fontSize: getFontSize('text-base'), textAlign: 'center' }]}
            >
              {shownLabel}
            </Text>
          )}
        </View>
      </ButtonFrame>
    </View>
  )
}

/**
 * Gives `undefined` if any level of the sign-in configuration is missing, and that is then passed
 * on to `buttonLookById`.
 */
export const useSignInButtonStyleId = () =>
  useAppStore(state => state.application.authentication?.login?.components?.button?._id)
