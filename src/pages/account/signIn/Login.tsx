// Signs in automatically with stored credentials, or shows the form or the identity provider's sign-in.
import { Suspense, useEffect, useEffectEvent, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { FormButton } from '../../../kit/components/buttons/FormButton'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { CentredText } from '../../../kit/components/texts/CentredText'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { openAfterSignIn } from '../../../services/account/openAfterSignIn'
import { refreshDeploymentDescriptor } from '../../../services/account/services'
import { prefilledAccount } from '../../../services/account/signInMethods/guestAccount'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { useFormWidth } from '../form/useFormWidth'
import type { Credentials } from './LoginForm'
import { LoginForm } from './lazyLoginForm'
import { hasBackButton, hasBackKeyAction, loginButtons } from './loginButtons'
import { useSharedLogin } from './useSharedLogin'

const AiSupport = lazyComponent(() => import('../../../elements/assistant/AiSupport'), 'AiSupport')
const ProviderLogin = lazyComponent(() => import('../provider/ProviderLogin'), 'ProviderLogin')

function knownCredentials(): Credentials {
  const { userId, pass } = prefilledAccount()
  return { username: authStore.getState().prefillUsername || userId, password: pass }
}

export function Login({ route }: { route: Route }) {
  const { loading, outage, loginUser, cancel, goBack } = useSharedLogin(route)
  const settings = useAppStore(state => state.application.settings)
  const hasProvider = useAppStore(state => state.application.authentication?.idp?.provider === 'evergent')
  const width = useFormWidth()
  const [knownAccount] = useState(knownCredentials)
  const [showsForm, setShowsForm] = useState(() => {
    const { autoLogin, evergentAuthCode } = authStore.getState()
    return !autoLogin || !knownAccount.username || evergentAuthCode !== null
  })
  usePageTypeReport(PageType.LOGIN)

  const signIn = (credentials: Credentials, isAutomatic = false) =>
    void loginUser({
      ...credentials,
      isAutomatic,
      onSuccess() {
        if (openAfterSignIn('login', route.params)) setShowsForm(true)
      },
      onError(text) {
        showErrorToast(text)
        setShowsForm(true)
      },
    })

  const signInAutomatically = useEffectEvent(() => {
    authStore.setState({ prefillUsername: null })
    if (!showsForm) signIn(knownAccount, true)
    void refreshDeploymentDescriptor()
  })
  useEffect(() => signInAutomatically(), [])

  // Cancels the automatic sign-in, which would be retried endlessly during an outage.
  const showFormInstead = () => {
    cancel()
    setShowsForm(true)
  }

  return (
    <ScreenWrapper
      testID="login_show_view_container"
      style={{ flex: 1 }}
      focusOptions={{ focusKey: 'screen', nextFocusRight: 'assistant-bubble' }}
    >
      {showsForm && hasProvider ? (
        <ProviderLogin route={route} />
      ) : showsForm ? (
        <Suspense fallback={<LoadingIndicator />}>
          <LoginForm
            page="login"
            known={knownAccount}
            isBusy={loading}
            onSubmit={signIn}
            buttons={loginButtons(settings)}
          >
            {hasBackButton() && (
              <FormButton
                testID="login_show_button_back"
                focusKey="login-back"
                label="back"
                width={width}
                onPress={goBack}
              />
            )}
          </LoginForm>
        </Suspense>
      ) : (
        <LoadingIndicator outage={outage} />
      )}
      {showsForm && !hasProvider && settings?.enable_torlix && (
        <ErrorBoundary level="overlay">
          <Suspense>
            <AiSupport chatBubbleFocusOptions={{ nextFocusLeft: 'submit-button' }} />
          </Suspense>
        </ErrorBoundary>
      )}
      <ExitModal onBack={showsForm ? (hasBackKeyAction() ? goBack : undefined) : showFormInstead} />
    </ScreenWrapper>
  )
}

/** A shorter outage needs no message. */
const OUTAGE_NOTICE_MS = 15_000

function LoadingIndicator({ outage }: { outage?: string }) {
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), OUTAGE_NOTICE_MS)
    return () => clearTimeout(timer)
  }, [])
  return (
    <View style={{ flex: 1, justifyContent: 'center', gap: s(15) }}>
      <ActivityIndicator testID="login_show_activity_indicator" color={ON_PAGE_COLOR} />
      {isLate && outage && <CentredText size="text-base">{outage}</CentredText>}
    </View>
  )
}
