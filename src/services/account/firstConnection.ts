// After a start without a connection, loads the account and the catalogue once the device is connected.
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { onConnected } from '../../base/app/stores/deviceStore'
import { getOwner } from '../profiles/owner'
import { refreshProfileData } from '../profiles/selection/otherDevices'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { signOutAndRedirect } from './signOutFlow'

/** Returns whether no further attempt is needed. */
async function loadMissingData(): Promise<boolean> {
  const { userId, pass, user } = authStore.getState()
  // Checks the catalogue as well, because a browser stores the account, but not the catalogue.
  if (user && contentStore.getState().dataLoadedTimestamp > 0) return true
  // Without an account, the viewer has to sign in first.
  if (!getOwner()) return false
  const result = await getUserIp({ username: userId, password: pass, repeatsOfflineSignIn: true })
  if (result.success) {
    const isCurrent = await loadCatalogue()
    if (isCurrent) void refreshProfileData()
    return isCurrent
  }
  if (result.cause !== 'accountRefused') return false
  signOutAndRedirect(result.error)
  return true
}

export function loadOnFirstConnection(): void {
  const stop = onConnected(() => void loadMissingData().then(isDone => isDone && stop()))
}
