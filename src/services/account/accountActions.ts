import { ScreenNames } from '../../base/app/routes/screenNames'
import { profileStore } from '../../base/app/stores/profileStore'
import { audioPlayer } from '../audio/audioPlayer'
import { Reporting } from '../diagnostics/reports/Reporting'
import { ActionType } from '../diagnostics/reports/reportTypes'
import { isSigningOut, signOutAndRemoveDevice } from './signOutFlow'
import { refreshAccountAndCatalogue, resetNavigationTo } from './startRoute'

function switchProfile(): void {
  profileStore.getState().setProfile(null)
  resetNavigationTo(ScreenNames.Profiles)
}

function logout(): void {
  signOutAndRemoveDevice()
  Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
}

const ACTIONS = { 'Switch Profile': switchProfile, Logout: logout, Refresh: refreshAccountAndCatalogue }

export type AccountAction = keyof typeof ACTIONS

/** Does nothing during a sign-out. */
export function runAccountAction(action: AccountAction): void {
  if (isSigningOut()) return
  audioPlayer.destroyPlayer()
  ACTIONS[action]()
}
