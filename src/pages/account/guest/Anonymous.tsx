// Signs in the stored account or a guest.
import { useEffect, useEffectEvent, useState } from 'react'
import { isPhone, isWebBased } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { forgetLanguage, resetNavigationTo } from '../../../services/account/startRoute'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { AccountPage } from '../form/AccountPage'
import { PageHeading } from '../form/PageHeading'
import { useFormWidth } from '../form/useFormWidth'
import { OperatorText } from '../signIn/OperatorText'
import { useGuestSignIn } from './useGuestSignIn'

export function Anonymous({ route }: { route: Route }) {
  const width = useFormWidth()
  const { settings, authentication } = useAppStore(state => state.application)
  const offersAccounts = settings?.enable_upsell === true
  const hasLanguages = (settings?.languages?.length ?? 0) > 1
  const params = isWebBased() ? undefined : route.params
  const [hasFailed, setFailed] = useState(false)
  const { isBusy, begin } = useGuestSignIn(params, text => {
    setFailed(true)
    showErrorToast(text)
  })
  usePageTypeReport(PageType.REGISTER)

  const signInAutomatically = useEffectEvent(() => {
    const { userId, pass, autoLogin } = authStore.getState()
    if (!offersAccounts || (autoLogin && userId && pass)) void begin()
  })
  useEffect(() => signInAutomatically(), [])

  const toLanguage = () => {
    forgetLanguage()
    resetNavigationTo(ScreenNames.Language, params)
  }
  const exit = <ExitModal onBack={hasLanguages ? toLanguage : undefined} />

  if (!offersAccounts && !hasFailed) {
    return (
      <>
        <AccountPage name="anonymous">
          <ActivityIndicator testID="anonymous_activity_indicator" color={ON_PAGE_COLOR} />
        </AccountPage>
        {exit}
      </>
    )
  }
  return (
    <>
      <AccountPage name="anonymous">
        <PageHeading
          name="anonymous"
          header={authentication?.login?.header}
          title="anonymous"
          info={offersAccounts ? 'anonymouswhy' : undefined}
          isInfoUpperCase
        />
        <View style={{ flexDirection: isPhone() ? 'column' : 'row', alignItems: 'center', gap: s(40) }}>
          <FocusGroup style={{ width }}>
            {offersAccounts && (
              <FormButton
                testID="anonymous_paid_button"
                focusKey="anonymous-paid"
                label="continue_as_paid"
                width={width}
                onPress={() => resetNavigationTo(ScreenNames.Login, params)}
              />
            )}
            <FormButton
              testID="anonymous_guest_button"
              focusKey="anonymous-guest"
              label="continue_as_guest"
              width={width}
              isLoading={isBusy}
              onPress={() => void begin()}
            />
            {hasLanguages && (
              <FormButton
                testID="anonymous_back_button"
                focusKey="anonymous-back"
                label="back"
                width={width}
                onPress={toLanguage}
              />
            )}
          </FocusGroup>
          <OperatorText isBelow={isPhone()} />
        </View>
      </AccountPage>
      {exit}
    </>
  )
}
