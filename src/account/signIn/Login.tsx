// Signs in at once with credentials that are known, and otherwise shows the form.
import { useEffect, useEffectEvent, useState } from 'react'
import { isWebBased } from '../../app/device/platform'
import { useFrozenDimensions } from '../../app/layout/useFrozenDimensions'
import { Navigation } from '../../app/routes/navigation'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { useErrorToast } from '../../app/useErrorToast'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { PageType } from '../../diagnostics/service/reports/names'
import { ActivityIndicator } from '../../focus/primitives'
import { ExitModal } from '../../modals/ExitModal'
import { usePageTypeReport } from '../../screen/usePageReport'
import { isOpenedToConnect } from '../service/launchPurpose'
import { reloadOwnDescriptor } from '../service/services'
import { replaceAllWith } from '../service/startRoute'
import { type Credentials, LoginForm } from './LoginForm'
import { backKeyLeadsBack } from './loginButtons'
import { useSharedLogin } from './useSharedLogin'

function knownCredentials(): Credentials {
  const { prefillUsername, userId, pass } = authStore.getState()
  return { username: prefillUsername || userId, password: pass }
}

export function Login({ route }: { route: Route }) {
  const { loading, loginUser, goBack } = useSharedLogin(route)
  const [known] = useState(knownCredentials)
  // A device without secure storage remembers the wish to sign in by itself, but not the credentials.
  const [showsForm, setShowsForm] = useState(() => !authStore.getState().autoLogin || !known.username)
  const [error, setError] = useState('')
  useErrorToast(error, () => setError(''))
  usePageTypeReport(PageType.LOGIN)
  useFrozenDimensions()

  const signIn = (credentials: Credentials) =>
    void loginUser({
      ...credentials,
      onSuccess() {
        if (isWebBased() && isOpenedToConnect()) Navigation.navigate(ScreenNames.LoginCode)
        else replaceAllWith(ScreenNames.Loader, route.params)
      },
      onError(text) {
        setError(text)
        setShowsForm(true)
      },
    })

  const begin = useEffectEvent(() => {
    authStore.setState({ prefillUsername: null })
    if (!showsForm) signIn(known)
    void reloadOwnDescriptor()
  })
  useEffect(() => begin(), [])

  const onBack = () => {
    const leadsBack = backKeyLeadsBack()
    if (leadsBack) goBack()
    return leadsBack
  }

  return (
    <ScreenWrapper testID="login_show_view_container" style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
      {showsForm ? (
        <LoginForm known={known} isBusy={loading} onSubmit={signIn} onBack={goBack} />
      ) : (
        <ActivityIndicator testID="login_show_activity_indicator" color="#ffffff" style={{ flex: 1 }} />
      )}
      <ExitModal onBack={onBack} />
    </ScreenWrapper>
  )
}
