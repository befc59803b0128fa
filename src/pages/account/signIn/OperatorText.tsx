import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAppStore } from '../../../base/app/stores/appStore'
import { HTMLRenderer } from '../../../kit/components/texts/HTMLRenderer'
import { getAuthenticationText } from '../../../kit/components/texts/operatorText'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { useFormWidth } from '../form/useFormWidth'

type Props = {
  page?: 'login' | 'services'
  isBelow: boolean
  /** Shows the untranslated text, as wide as the form. */
  isPlain?: boolean
}

/** The operator's text beside or below a form. */
export function OperatorText({ page = 'login', isBelow, isPlain }: Props) {
  const { text, translations, header, components } =
    useAppStore(state => state.application.authentication?.[page]) ?? {}
  const { borderRadius } = useGlobalStyles().getPressable(components?.button?._id)
  const formWidth = useFormWidth()
  const panelWidth = useRealDimensions().width * 0.4
  const width = isPlain ? formWidth : panelWidth
  const padding = isPlain ? 0 : s(16)
  const html = isPlain ? text : !isPhone() && getAuthenticationText(translations?.translations)
  return (
    <>
      {text && (
        <View
          testID="login_show_separator"
          style={{
            alignSelf: 'stretch',
            [isBelow ? 'height' : 'width']: 1,
            backgroundColor: header?.title_color,
            opacity: 0.2,
          }}
        />
      )}
      {html && (
        <View testID="login_show_operator_text" style={{ width, padding, borderRadius, overflow: 'hidden' }}>
          <HTMLRenderer html={html} contentWidth={width - 2 * padding} />
        </View>
      )}
    </>
  )
}
