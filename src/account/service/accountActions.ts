// What a viewer does with the account from the settings. A menu may offer the change of profile too.
import { ScreenNames } from '../../app/routes/screenNames'
import { profileStore } from '../../app/stores/profileStore'
import { audioPlayer } from '../../audio/service/audioPlayerContext'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { isLeavingAccount, leaveAccount } from './leaveAccount'
import { refreshAll, replaceAllWith } from './startRoute'

function switchProfile(): void {
  profileStore.getState().setProfile(null)
  replaceAllWith(ScreenNames.Profiles)
}

function logout(): void {
  leaveAccount()
  Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
}

const ACTIONS = { 'Switch Profile': switchProfile, Logout: logout, Refresh: refreshAll }

export type AccountAction = keyof typeof ACTIONS

/** Each of them ends what plays. A sign-out that has begun is neither repeated nor overtaken. */
export function runAccountAction(action: AccountAction): void {
  if (isLeavingAccount()) return
  audioPlayer.destroyPlayer()
  ACTIONS[action]()
}
