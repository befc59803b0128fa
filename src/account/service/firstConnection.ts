// A start without a connection knows only what the device has kept. With the first connection the account and its
// catalogue load as at any start. No page is left for it, so what plays goes on.
import { authStore } from '../../app/stores/authStore'
import { contentStore } from '../../app/stores/contentStore'
import { onConnected } from '../../app/stores/deviceStore'
import { getOwner } from '../../profiles/service/owner'
import { refreshProfileLists } from '../../profiles/service/selection/otherDevices'
import { loadCatalogue } from './loadCatalogue'
import { getUserIp } from './signIn/signIn'
import { signOutAndRedirect } from './signOutFlow'

/** Whether nothing is left to do. */
async function catchUp(): Promise<boolean> {
  const { userId, pass, user } = authStore.getState()
  // A browser has kept what it knows of the account, but nothing of the catalogue.
  if (user && contentStore.getState().dataLoadedTimestamp > 0) return true
  // Somebody who signs in by the form is served there.
  if (!getOwner()) return false
  const result = await getUserIp({ username: userId, password: pass, isLetIn: true })
  if (result.success) {
    const isCurrent = await loadCatalogue()
    if (isCurrent) void refreshProfileLists()
    return isCurrent
  }
  if (result.isUnanswered) return false
  signOutAndRedirect(result.error)
  return true
}

export function loadOnFirstConnection(): void {
  const stop = onConnected(() => void catchUp().then(isDone => isDone && stop()))
}
