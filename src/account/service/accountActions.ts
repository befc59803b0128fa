// What a viewer does with the account from the settings. A menu may offer the change of profile too.
import { ScreenNames } from '../../app/routes/screenNames'
import { profileStore } from '../../app/stores/profileStore'
import { audioPlayer } from '../../audio/service/audioPlayerContext'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { ActionType } from '../../diagnostics/service/reports/reportTypes'
import { isSigningOut, signOutAndRemoveDevice } from './signOutFlow'
import { refreshAll, resetNavigationTo } from './startRoute'

function switchProfile(): void {
  profileStore.getState().setProfile(null)
  resetNavigationTo(ScreenNames.Profiles)
}

function logout(): void {
  signOutAndRemoveDevice()
  Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
}

const ACTIONS = { 'Switch Profile': switchProfile, Logout: logout, Refresh: refreshAll }

export type AccountAction = keyof typeof ACTIONS

/** Each of them ends what plays. A sign-out that has begun is neither repeated nor overtaken. */
export function runAccountAction(action: AccountAction): void {
  if (isSigningOut()) return
  audioPlayer.destroyPlayer()
  ACTIONS[action]()
}
