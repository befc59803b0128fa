import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { createSignInGuard, type IsCurrent } from './signIn/signInGuard'
import { isSigningOut, signOutAndRedirect } from './signOutFlow'

/** Signs out if the account fails the check. */
export async function checkAccount(isCurrent: IsCurrent): Promise<boolean> {
  // During a sign-out, a check could add this device to the account's list again.
  if (isSigningOut()) return false
  const { userId, pass } = authStore.getState()
  const result = await getUserIp({ username: userId, password: pass, checkUser: true })
  if (!isCurrent()) return false
  if (!result.success) signOutAndRedirect(result.error)
  return result.success
}

/** With a connection, the account is refreshed first, because its product decides which bundles are loaded. */
export async function refreshCatalogue(): Promise<boolean> {
  const isOnline = deviceStore.getState().isConnectedToNetwork
  return (!isOnline || (await checkAccount(createSignInGuard()))) && loadCatalogue(true)
}
