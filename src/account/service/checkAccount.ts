import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { createSignInGuard, type IsCurrent } from './signIn/signInNumber'
import { isSigningOut, signOutAndRedirect } from './signOutFlow'

/** False: the account is no longer good, and is left, or nobody waits for the answer any more. */
export async function checkAccount(isCurrent: IsCurrent): Promise<boolean> {
  // Its name and password may be forgotten already, and the viewer is told why another way.
  if (isSigningOut()) return false
  const { userId, pass } = authStore.getState()
  const result = await getUserIp({ username: userId, password: pass, checkUser: true })
  if (!isCurrent()) return false
  if (!result.success) signOutAndRedirect(result.error)
  return result.success
}

/**
 * What the account holds decides which titles are locked, so it is read first. Without an answer, what is known of it
 * counts on. False: nobody waits for the catalogue any more.
 */
export async function refreshCatalogue(): Promise<boolean> {
  const isOnline = deviceStore.getState().isConnectedToNetwork
  return (!isOnline || (await checkAccount(createSignInGuard()))) && loadCatalogue(true)
}
