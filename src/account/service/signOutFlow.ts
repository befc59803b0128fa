import { Navigation } from '../../app/routes/navigation'
import { authStore } from '../../app/stores/authStore'
import { storeJson } from '../../app/stores/jsonStorage'
import { showErrorToast } from '../../app/stores/useErrorToast'
import { getTranslation } from '../../app/texts/texts'
import { appState, onAppState } from '../../host/appState'
import { removeOwnDevice } from '../../profiles/service/allProfiles'
import { abandonSignIn } from './signIn/signInNumber'
import { isDeviceGuest } from './signInMethods/guestAccount'
import { forgetCredentials, forgetPasswordInBrowser, routeAfterSignOut, signOut } from './signOut'

/** What the device is given to leave the account's list while it is still signed in. */
const LEAVING_MS = 1000

let isLeaving = false

/** Whether the account is just being left: nothing else is to be done with it any more. */
export const isSigningOut = () => isLeaving

/** Signs out, and takes this device off the account's list. `reason` as below. */
export function signOutAndRemoveDevice(reason = ''): void {
  if (isLeaving) return
  isLeaving = true
  // A check of the account that is under way would enter the device again.
  abandonSignIn()
  // First of all, so that an application that is closed right away doesn't sign in again, and keeps no password.
  authStore.setState({ autoLogin: false })
  void storeJson('AutoLogin', false)
  forgetPasswordInBrowser()
  setTimeout(() => {
    isLeaving = false
    signOutAndRedirect(reason)
  }, LEAVING_MS)
  void removeOwnDevice()
}

/**
 * The account's list of devices says that this one is to sign out. Whoever has it now must not come back with what it
 * remembers; with the password typed anew, it is a device like any other.
 */
export function signOutRevokedDevice(): void {
  signOutAndRemoveDevice(getTranslation('error_removed'))
  // The device's own guest has no password that anybody could type.
  if (!isDeviceGuest(authStore.getState().userId)) forgetCredentials()
}

/** `reason`: why, for a viewer who didn't ask for it. It waits until the application is in front. */
export function signOutAndRedirect(reason = ''): void {
  signOut()
  Navigation.reset({ routes: [routeAfterSignOut()] })
  if (appState() === 'active') showErrorToast(reason)
  else {
    const stop = onAppState(state => {
      if (state !== 'active') return
      stop()
      showErrorToast(reason)
    })
  }
}
