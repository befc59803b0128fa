import type { Route } from '../../../base/app/routes/routeTree'
import { authStore } from '../../../base/app/stores/authStore'
import { showErrorToast } from '../../../base/app/stores/useErrorToast'
import { getTranslation } from '../../../base/app/texts/texts'
import { openAfterSignIn } from '../../../services/account/openAfterSignIn'
import type { SignInData } from '../../../services/account/signInMethods/pairing'
import { useSharedLogin } from '../signIn/useSharedLogin'

const ATTEMPTS = 2

/** `fail` shows an error to the viewer. */
export function useProviderSignIn(route: Route, onFailure: () => void) {
  const { loading, loginUser, goBack } = useSharedLogin(route)
  const fail = (text: string) => {
    showErrorToast(text || getTranslation('error_auth_unknown'))
    onFailure()
  }
  const signIn = ({ userId, pass }: SignInData) => {
    authStore.setState({ userId, pass })
    return loginUser({
      username: userId,
      password: pass,
      retryCount: ATTEMPTS,
      onSuccess: () => openAfterSignIn('provider'),
      onError: fail,
    })
  }
  return { loading, signIn, fail, goBack }
}
