import { isPhone } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { useAppStore } from '../../app/stores/appStore'
import { HTMLRenderer } from '../../components/texts/HTMLRenderer'
import { getAuthenticationText } from '../../components/texts/operatorText'
import { View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'

type Props = {
  page?: 'login' | 'services'
  isBelow: boolean
  /** Where nothing is said by language, the text that there is for all. */
  takesPlainText?: boolean
}

/** What the operator has to say beside a form. A phone has no room for it. */
export function OperatorPanel({ page = 'login', isBelow, takesPlainText }: Props) {
  const { text, translations, header, components } =
    useAppStore(state => state.application.authentication?.[page]) ?? {}
  const { borderRadius } = useGlobalStyles().getPressable(components?.button?._id)
  const width = useRealDimensions().width * 0.4
  const padding = s(16)
  const texts = translations?.translations ?? []
  const html = texts.length > 0 ? getAuthenticationText(texts) : takesPlainText && text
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
      {html && !isPhone() && (
        <View testID="login_show_operator_text" style={{ width, padding, borderRadius, overflow: 'hidden' }}>
          <HTMLRenderer html={html} contentWidth={width - 2 * padding} />
        </View>
      )}
    </>
  )
}
