// The page where the viewer chooses a service of the deployment, by its tile or by its id.
import { faGlobe } from '@fortawesome/free-solid-svg-icons/faGlobe'
import { useMemo, useRef, useState } from 'react'
import { isPhone, isWebBased } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { chooseService } from '../../../services/account/services'
import { beginSignIn } from '../../../services/account/signIn/signInGuard'
import { forgetLanguage, resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { AccountPage } from '../form/AccountPage'
import { Form, FormField } from '../form/Form'
import { PageHeading } from '../form/PageHeading'
import { useFormWidth } from '../form/useFormWidth'
import { OperatorText } from '../signIn/OperatorText'
import { ServiceTiles } from './ServiceTiles'
import { serviceEntries } from './serviceEntries'

export function Services({ route }: { route: Route }) {
  const translate = useTranslation()
  const application = useAppStore(state => state.application)
  const { authentication, settings } = application
  const { header, components } = authentication?.services ?? {}
  const entries = useMemo(() => serviceEntries(application), [application])
  const [appId, setAppId] = useState(() => authStore.getState().appId)
  const [isBusy, setBusy] = useState(false)
  const [hasFailed, setFailed] = useState(false)
  const isChecking = useRef(false)
  usePageTypeReport(PageType.SERVICES)

  const params = isWebBased() ? undefined : route.params
  const hasLanguages = (settings?.languages?.length ?? 0) > 1

  async function checkAppId(id: string): Promise<void> {
    if (isChecking.current) return
    isChecking.current = true
    setBusy(true)
    setFailed(false)
    const isCurrent = beginSignIn()
    const isOpen = await chooseService(id)
    if (!isCurrent()) return
    isChecking.current = false
    if (isOpen) return resetNavigationTo(ScreenNames.Login, params)
    setBusy(false)
    setFailed(true)
    setAppId('')
  }

  const onBack = () => {
    // Unlike the back button, the back key keeps `autoLogin`, which `forgetLanguage` turns off.
    const { autoLogin } = authStore.getState()
    forgetLanguage()
    authStore.setState({ autoLogin })
    leave()
  }
  const leave = () => {
    beginSignIn()
    resetNavigationTo(ScreenNames.Language, params)
  }

  const hasTiles = entries.some(({ image }) => image)
  const formWidth = useFormWidth()
  const backWidth = useRealDimensions().width * (isPhone() ? 0.89 : 0.2)
  const choice = hasTiles ? (
    <ServiceTiles entries={entries} isBusy={isBusy} onChoose={id => void checkAppId(id)} />
  ) : (
    <>
      <FormField
        name={['services', 'appid']}
        focusKey="appid"
        label="enterappid"
        icon={faGlobe}
        keyboardFocusUp="submit-button"
        value={appId}
        onChangeText={text => {
          setAppId(text)
          setFailed(false)
        }}
        onSubmit={() => void checkAppId(appId)}
      />
      <FormButton
        testID="services_enter_app_id_button"
        focusKey="submit-button"
        label="submit"
        width={formWidth}
        buttonId={components?.button?._id}
        containerStyle={{ marginTop: s(20) }}
        isLoading={isBusy}
        hasPreferredFocus
        onPress={() => void checkAppId(appId)}
      />
    </>
  )
  return (
    <>
      <AccountPage name="services" showsVersion>
        <PageHeading name="services" header={header} title="connectservice" info="enterappid" />
        <View
          style={{ flexDirection: isPhone() ? 'column' : 'row', alignItems: 'center', gap: s(40), maxWidth: '100%' }}
        >
          {/* Lets a row of tiles shrink beside the operator's text. */}
          <Form components={components} style={{ alignItems: 'center', flexShrink: 1, minWidth: 0 }}>
            {choice}
            {hasFailed && (
              <View style={{ marginTop: s(10), marginHorizontal: s(20) }}>
                <CentredText testID="services_error_text_label" size="text-base" color={ERROR_COLOR}>
                  {translate('ERROR_SERVICE')}
                </CentredText>
              </View>
            )}
            {!isBusy && hasLanguages && (
              <FormButton
                testID="services_back_button"
                focusKey="services-back"
                label="back"
                width={hasTiles ? backWidth : formWidth}
                containerStyle={{ marginTop: s(hasTiles ? 30 : 10) }}
                buttonId={components?.button?._id}
                onPress={() => {
                  forgetLanguage()
                  leave()
                }}
              />
            )}
          </Form>
          <OperatorText page="services" isBelow={isPhone()} />
        </View>
      </AccountPage>
      <ExitModal onBack={hasLanguages ? onBack : undefined} />
    </>
  )
}

const ERROR_COLOR = '#ff8a80'
