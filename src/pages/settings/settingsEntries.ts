// Which entries the settings offer.
import type { AccountAction } from '../../account/service/accountActions'
import { isAndroid, isAndroidTV, isFireTV, isPhone } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { isReviewAccount } from '../../menus/service/availability'
import { storeLinks } from '../about/storeLinks'
import type { SettingsPage } from './settingsPages'

/** `name` is the key of the label. */
export type SettingsEntry = { menu: SettingsPage | AccountAction; name: string }

export function renderSettings(connected: boolean): SettingsEntry[] {
  const on = appStore.getState().application.settings ?? {}
  // The reviewers of app stores see nothing that sells or leads out of the application.
  const isViewer = !isReviewAccount(authStore.getState().userId)
  const updatesItself = isAndroid() || isAndroidTV() || isFireTV()
  const entries: [menu: SettingsEntry['menu'], name: string, isShown: unknown][] = [
    ['Switch Profile', 'switch_profile', on.enable_profiles !== false && !isPhone()],
    ['Manual', 'manual', on.show_info_manual],
    ['Registration', 'account', on.enable_register],
    ['Subscription', 'subscription', on.show_info_subscription && isViewer && connected],
    ['Messages', 'messages', on.show_info_messages && isViewer],
    ['Support', 'support', on.show_info_support && isViewer],
    ['Apps', 'apps', on.show_info_apps && storeLinks().length > 0 && isViewer && connected],
    ['About', 'about', on.show_info_about],
    ['Devices', 'devices', on.show_info_devices && connected],
    ['Logout', 'logout', on.show_info_logout],
    ['Updates', 'updates', on.show_info_updates && isViewer && updatesItself],
    ['Refresh', 'refresh', on.show_info_refresh],
    ['Disclaimer', 'disclaimer', on.show_info_disclaimer && isViewer],
  ]
  return entries.filter(([, , isShown]) => isShown).map(([menu, name]) => ({ menu, name }))
}
