// What the page's launch address says about signing in.

import { getQueryString } from '../app/queryString'
import { authStore } from '../app/stores/authStore'
import { pageAddress, removeFromPageAddress } from '../host/page'

let parameters: Record<string, string | undefined> = {}

export const signInParameters = () => parameters

// Credentials leave the address bar and the history before anything else runs.
export function takeSignInParameters(): void {
  parameters = getQueryString(pageAddress()?.href ?? '')
  removeFromPageAddress(['username', 'password'])
}

// The hosting page may name the account and the service to start with.
export function applyLaunchSignIn(): void {
  const { username, password, service } = parameters
  if (username && password) authStore.setState({ userId: username, pass: password, autoLogin: true })
  if (service) authStore.setState({ appId: service })
}
