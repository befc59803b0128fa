// Instructions for signing in with the help of another device.
import { faMobileScreen } from '@fortawesome/free-solid-svg-icons/faMobileScreen'
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { isPhone, isWebBased } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ensureUrlScheme } from '../../../base/app/requests/ensureUrlScheme'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { localNetwork } from '../../../base/host/localNetwork'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { QrCode } from '../../../kit/components/QrCode'
import { Text } from '../../../kit/components/texts/Text'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { requestAccountFromPhones } from '../../../services/account/signInMethods/localNetworkSignIn'
import type { SignInData } from '../../../services/account/signInMethods/pairing'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { CentredPage } from '../CentredPage'

type Props = {
  /** The pairing code, or an empty string. */
  code: string
  /** The page where the viewer enters the code. */
  url: string
  loading: boolean
  /** Called when another device in the same network shares its account. */
  onIDPLogin: (data: SignInData) => void
  /** If missing, there is no back button. */
  onBack?: () => void
  /** If missing, there is no retry button. */
  onRetry?: () => void
}

export function ConnectView({ code, url, loading, onIDPLogin, onBack, onRetry }: Props) {
  const translate = useTranslation()
  const connect = useAppStore(state => state.application.authentication?.connect)
  const width = useRealDimensions().width * (isPhone() ? 0.8 : 0.3)
  const [canAskPhones] = useState(() => !isWebBased() && localNetwork() !== undefined)
  usePageTypeReport(PageType.CONNECT)
  useBackAction(onBack)

  const onAccount = useEffectEvent(onIDPLogin)
  useEffect(() => (canAskPhones ? requestAccountFromPhones(data => onAccount(data)) : undefined), [canAskPhones])

  if (loading) {
    return (
      <View testID="connect_loading_view_container" style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        <ActivityIndicator color={ON_PAGE_COLOR} />
      </View>
    )
  }
  const titleColor = connect?.header?.title_color ?? ON_PAGE_COLOR
  const buttonId = connect?.components?.button?._id
  return (
    <CentredPage testID="connect_view_container">
      <Text
        testID="connect_title_text_label"
        style={{ color: titleColor, fontSize: getFontSize('text-3xl'), fontWeight: 'bold', textAlign: 'center' }}
      >
        {translate(canAskPhones ? 'three_ways' : 'two_ways')}
      </Text>
      <View
        style={{
          flexDirection: isPhone() ? 'column' : 'row',
          alignItems: 'stretch',
          alignSelf: 'stretch',
          marginVertical: s(30),
          paddingHorizontal: s(OVERSCAN.horizontal),
        }}
      >
        <Column>
          <Line size="text-lg" text={translate('on_web')} isTitle />
          <Line text={`${translate('on_web_1_part1')} ${url} ${translate('on_web_1_part2')}`} />
          <Line text={translate('on_web_2')} />
          <Line text={code && translate('on_web_3')} />
          <Line testID="connect_code_text_label" size="text-3xl" text={code} isTitle />
          <Line text={translate('when_connected')} />
        </Column>
        <Or color={titleColor} />
        <Column>
          <Line size="text-lg" text={translate('scan_qr')} isTitle />
          <Line text={translate('scan_qr_1')} />
          <View style={{ padding: s(8), backgroundColor: '#ffffff', borderRadius: s(4) }}>
            <QrCode value={ensureUrlScheme(url)} size={s(100)} color="#000000" />
          </View>
          <Line text={translate('scan_qr_2')} />
        </Column>
        {canAskPhones && (
          <>
            <Or color={titleColor} />
            <Column>
              <Line size="text-lg" text={translate('on_your_phone')} isTitle />
              <Line text={translate('on_your_phone_info')} />
              <Icon icon={faMobileScreen} color={ON_PAGE_COLOR} size={getFontSize('text-5xl') * 1.5} />
              <Line text={translate('when_connected')} />
            </Column>
          </>
        )}
      </View>
      {onRetry && (
        <FormButton
          testID="connect_retry_button"
          focusKey="connect-retry"
          label="refresh"
          width={width}
          buttonId={buttonId}
          hasPreferredFocus
          onPress={onRetry}
        />
      )}
      {onBack && (
        <FormButton
          testID="connect_button"
          focusKey="connect-back"
          label="back"
          width={width}
          buttonId={buttonId}
          hasPreferredFocus={!onRetry}
          onPress={onBack}
        />
      )}
    </CentredPage>
  )
}

const Column = ({ children }: { children: ReactNode }) => (
  <View style={{ flex: 1, flexBasis: isPhone() ? 'auto' : 0, alignItems: 'center', gap: s(12), padding: s(12) }}>
    {children}
  </View>
)

type LineProps = { text: string; size?: string; isTitle?: boolean; testID?: string }

function Line({ text, size = 'text-base', isTitle, testID }: LineProps) {
  const { color } = buttonLookById(
    useAppStore(state => state.application.authentication?.connect?.components?.button?._id),
  )
  return (
    <Text
      testID={testID}
      style={{
        color,
        fontSize: getFontSize(size),
        minHeight: getFontSize(size) * 1.2,
        fontWeight: isTitle ? 'bold' : 'normal',
        textAlign: 'center',
        overflowWrap: 'anywhere',
      }}
    >
      {text}
    </Text>
  )
}

function Or({ color }: { color: string }) {
  const translate = useTranslation()
  const divider = <VerticalDevider color={color} />
  return (
    <View style={{ flexDirection: isPhone() ? 'row' : 'column', alignItems: 'center', gap: s(8) }}>
      {divider}
      <Text style={{ color, fontSize: getFontSize('text-2xl'), fontWeight: 'bold' }}>{translate('or')}</Text>
      {divider}
    </View>
  )
}

const VerticalDevider = ({ color }: { color: string }) => (
  <View
    testID="vertical_devider"
    style={{ flex: 1, [isPhone() ? 'height' : 'width']: 1, backgroundColor: color, opacity: 0.3 }}
  />
)
