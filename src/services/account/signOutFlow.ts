import { Navigation } from '../../base/app/routes/navigation'
import { authStore } from '../../base/app/stores/authStore'
import { storeJson } from '../../base/app/stores/jsonStorage'
import { showErrorToast } from '../../base/app/stores/useErrorToast'
import { getTranslation } from '../../base/app/texts/texts'
import { appState, onAppState } from '../../base/host/appState'
import { removeOwnDevice } from '../profiles/allProfiles'
import { abandonSignIn } from './signIn/signInGuard'
import { isDeviceGuest } from './signInMethods/guestAccount'
import { forgetCredentials, forgetPasswordInBrowser, routeAfterSignOut, signOut } from './signOut'

/** Time for removing this device from the account's list before the sign-out. */
const REMOVAL_MS = 1000

let isLeaving = false

export const isSigningOut = () => isLeaving

/** `reason` is the error text for a viewer who hasn't requested the sign-out. */
export function signOutAndRemoveDevice(reason = ''): void {
  if (isLeaving) return
  isLeaving = true
  // Cancels a running check of the account, which could add the device to the account's list again.
  abandonSignIn()
  // Stored before the delay, in case the application is closed now.
  authStore.setState({ autoLogin: false })
  void storeJson('AutoLogin', false)
  forgetPasswordInBrowser()
  setTimeout(() => {
    isLeaving = false
    signOutAndRedirect(reason, 'devices')
  }, REMOVAL_MS)
  void removeOwnDevice()
}

/** Also deletes the credentials of a customer. */
export function signOutRevokedDevice(): void {
  signOutAndRemoveDevice(getTranslation('error_removed'))
  // A guest's credentials aren't deleted here, because the viewer couldn't enter them again.
  if (!isDeviceGuest(authStore.getState().userId)) forgetCredentials()
}

/**
 * `reason`: an error text, for a viewer who hasn't requested the sign-out. It is shown once the application is in
 * front.
 */
export function signOutAndRedirect(reason = '', titleKey?: string): void {
  signOut()
  Navigation.reset({ routes: [routeAfterSignOut()] })
  if (appState() === 'active') showErrorToast(reason, titleKey)
  else {
    const stop = onAppState(state => {
      if (state !== 'active') return
      stop()
      showErrorToast(reason, titleKey)
    })
  }
}
