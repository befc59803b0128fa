// The page on which the viewer signs in before entering a television's pairing code.
import { useEffect, useEffectEvent, useState } from 'react'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { ActivityIndicator } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { openAfterSignIn } from '../../../services/account/openAfterSignIn'
import { accountToShare } from '../../../services/account/signInMethods/guestAccount'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { type Credentials, LoginForm } from '../signIn/LoginForm'
import { canShowPairingCode, type LoginButton } from '../signIn/loginButtons'
import { useSharedLogin } from '../signIn/useSharedLogin'

export function LoginCode({ route }: { route: Route }) {
  const { loading, loginUser } = useSharedLogin(route)
  const [knownAccount] = useState(() => {
    const { userId, pass } = accountToShare()
    return { username: userId, password: pass }
  })
  const [showsForm, setShowsForm] = useState(() => !authStore.getState().autoLogin || !knownAccount.username)
  const hasForgot = useAppStore(state => state.application.settings?.enable_forgot)
  usePageTypeReport(PageType.LOGIN)

  const signIn = (credentials: Credentials) =>
    void loginUser({
      ...credentials,
      onSuccess() {
        if (openAfterSignIn('code')) setShowsForm(true)
      },
      onError(text) {
        showErrorToast(text)
        setShowsForm(true)
      },
    })
  const signInAutomatically = useEffectEvent(() => {
    if (!showsForm) signIn(knownAccount)
  })
  useEffect(() => signInAutomatically(), [])

  const buttons: LoginButton[] = [
    ...(hasForgot ? [{ id: 'forgot', label: 'forgot', route: ScreenNames.Forgot }] : []),
    ...(canShowPairingCode()
      ? [{ id: 'qr', label: 'signin_via_qr', route: ScreenNames.Connect, isAlternative: true }]
      : []),
  ]
  return (
    <ScreenWrapper testID="connect_show_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {showsForm ? (
        <LoginForm page="connect" known={knownAccount} isBusy={loading} onSubmit={signIn} buttons={buttons} />
      ) : (
        <ActivityIndicator testID="login_not_show_activity_indicator" color={ON_PAGE_COLOR} style={{ flex: 1 }} />
      )}
    </ScreenWrapper>
  )
}
