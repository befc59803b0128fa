// The entries of the settings that do something instead of showing a page.
import { abandonSignIn } from '../../account/service/signInNumber'
import { routeAfterSignOut, signOut } from '../../account/service/signOut'
import { replaceAllWith } from '../../account/service/startRoute'
import { storeJson } from '../../app/jsonStorage'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { profileStore } from '../../app/stores/profileStore'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { removeDevice } from '../../profiles/service/allProfiles'
import type { SettingsAction } from './settingsEntries'

/** What the device is given to leave the account's list while it is still signed in. */
const LEAVING_MS = 1000

let isLeaving = false

function switchProfile(): void {
  profileStore.getState().setProfile(null)
  replaceAllWith(ScreenNames.Profiles)
}

function logout(): void {
  isLeaving = true
  // A check of the account that is under way would enter the device again.
  abandonSignIn()
  // First of all, so that an application that is closed right away doesn't sign in again.
  authStore.setState({ autoLogin: false })
  void storeJson('AutoLogin', false)
  setTimeout(() => {
    isLeaving = false
    signOut()
    Navigation.reset({ routes: [routeAfterSignOut()] })
  }, LEAVING_MS)
  void removeDevice()
  Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
}

const ACTIONS: Record<SettingsAction, () => void> = {
  'Switch Profile': switchProfile,
  Logout: logout,
  Refresh: () => replaceAllWith(ScreenNames.Loader),
}

/** Each of them ends what plays. A sign-out that has begun is neither repeated nor overtaken. */
export function runAccountAction(action: SettingsAction, destroyPlayer: () => void): void {
  if (isLeaving) return
  destroyPlayer()
  ACTIONS[action]()
}
