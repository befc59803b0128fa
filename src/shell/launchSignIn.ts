// Prepares the sign-in with the parameters of the page's launch address.

import { decodeValue, getQueryString } from '../base/app/requests/queryString'
import { authStore } from '../base/app/stores/authStore'
import { pageAddress, removeFromPageAddress, removeFromPagePath } from '../base/host/page'

let parameters: Record<string, string | undefined> = {}
let cameFromProvider = false

/** Empty if the viewer has returned from an identity provider without a code, undefined if they don't come from one. */
export function authorizationCode(): string | undefined {
  const { authCode } = parameters
  if (authCode === undefined) return cameFromProvider ? '' : undefined
  return decodeValue(authCode)
}

/** Reads the parameters, and removes credentials from the address bar and the history before the application starts. */
export function takeSignInParameters(): void {
  parameters = getQueryString(pageAddress()?.href ?? '')
  removeFromPageAddress(['username', 'password', 'authCode'])
  // "evergent" is removed from the path too, so that a reload doesn't count as another return from the provider.
  cameFromProvider = removeFromPagePath('evergent')
}

/** The viewer has to agree before another account replaces the stored credentials. */
export function applyLaunchSignIn(): void {
  const { username, password, service } = parameters
  parameters = {}
  const signIn = {
    ...(username && password && { userId: username, pass: password, autoLogin: true }),
    ...(service && { appId: service }),
  }
  const { userId, pass } = authStore.getState()
  const isOtherAccount = signIn.userId !== undefined && signIn.userId !== userId
  authStore.setState(userId && pass && isOtherAccount ? { offeredSignIn: signIn } : signIn)
}
