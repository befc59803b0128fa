// What the page's launch address says about signing in.

import { decodeValue, getQueryString } from '../app/requests/queryString'
import { authStore } from '../app/stores/authStore'
import { pageAddress, removeFromPageAddress, removeFromPagePath } from '../host/page'

let parameters: Record<string, string | undefined> = {}
let cameFromProvider = false

/** What an outside provider of identities has led the viewer back with; empty when it gave nothing. */
export function authorizationCode(): string | undefined {
  const { authCode } = parameters
  if (authCode === undefined) return cameFromProvider ? '' : undefined
  return decodeValue(authCode)
}

/** Credentials leave the address bar and the history before anything else runs. */
export function takeSignInParameters(): void {
  parameters = getQueryString(pageAddress()?.href ?? '')
  removeFromPageAddress(['username', 'password', 'authCode'])
  // A reload is a start like any other, and no second return.
  cameFromProvider = removeFromPagePath('evergent')
}

/**
 * The hosting page may name the account and the service to start with. No copy stays that a sign-out wouldn't reach. An
 * account that is remembered isn't replaced before the viewer has agreed.
 */
export function applyLaunchSignIn(): void {
  const { username, password, service } = parameters
  parameters = {}
  const signIn = {
    ...(username && password && { userId: username, pass: password, autoLogin: true }),
    ...(service && { appId: service }),
  }
  const { userId, pass } = authStore.getState()
  const isOther = signIn.userId !== undefined && signIn.userId !== userId
  authStore.setState(userId && pass && isOther ? { offeredSignIn: signIn } : signIn)
}
