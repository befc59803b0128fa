import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { createSignInGuard, type IsCurrent } from './signIn/signInGuard'
import { isSigningOut, signOutAndRedirect } from './signOutFlow'

/**
 * Checks the signed-in account, and signs out if the service refuses it. Returns false then, and if the check is no
 * longer current.
 */
export async function checkAccount(isCurrent: IsCurrent): Promise<boolean> {
  // During a sign-out the credentials may be gone already, and the viewer must not see a second error.
  if (isSigningOut()) return false
  const { userId, pass } = authStore.getState()
  const result = await getUserIp({ username: userId, password: pass, checkUser: true })
  if (!isCurrent()) return false
  if (!result.success) signOutAndRedirect(result.error)
  return result.success
}

/**
 * Refreshes the account, whose product decides which titles are locked, and then the catalogue. Returns false if the
 * account was refused or another sign-in has begun.
 */
export async function refreshCatalogue(): Promise<boolean> {
  const isOnline = deviceStore.getState().isConnectedToNetwork
  return (!isOnline || (await checkAccount(createSignInGuard()))) && loadCatalogue(true)
}
