// The entries of the settings that do something instead of showing a page.
import { isLeavingAccount, leaveAccount } from '../../account/service/leaveAccount'
import { refreshAll, replaceAllWith } from '../../account/service/startRoute'
import { ScreenNames } from '../../app/routes/screenNames'
import { profileStore } from '../../app/stores/profileStore'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import type { SettingsAction } from './settingsEntries'

function switchProfile(): void {
  profileStore.getState().setProfile(null)
  replaceAllWith(ScreenNames.Profiles)
}

function logout(): void {
  leaveAccount()
  Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
}

const ACTIONS: Record<SettingsAction, () => void> = {
  'Switch Profile': switchProfile,
  Logout: logout,
  Refresh: refreshAll,
}

/** Each of them ends what plays. A sign-out that has begun is neither repeated nor overtaken. */
export function runAccountAction(action: SettingsAction, destroyPlayer: () => void): void {
  if (isLeavingAccount()) return
  destroyPlayer()
  ACTIONS[action]()
}
