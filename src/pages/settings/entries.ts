// Decides which entries the settings page lists.

import { isAndroid, isAndroidTV, isFireTV, isPhone } from '../../base/app/device/platform'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import type { AccountAction } from '../../services/account/accountActions'
import { isReviewAccount } from '../../services/menus/availability'
import { storeLinks } from '../about/storeLinks'
import type { SettingsPage } from './pages'

/** `name` is the text key of the label. */
export type SettingsEntry = { menu: SettingsPage | AccountAction; name: string }

/** Returns the entries of the settings page. */
export function renderSettings(connected: boolean): SettingsEntry[] {
  const settings = appStore.getState().application.settings ?? {}
  // Some entries are hidden from app store reviewers.
  const isViewer = !isReviewAccount(authStore.getState().userId)
  const updatesItself = isAndroid() || isAndroidTV() || isFireTV()
  const entries: [menu: SettingsEntry['menu'], name: string, isShown: unknown][] = [
    ['Switch Profile', 'switch_profile', settings.enable_profiles !== false && !isPhone()],
    ['Manual', 'manual', settings.show_info_manual],
    ['Registration', 'account', settings.enable_register],
    ['Subscription', 'subscription', settings.show_info_subscription && isViewer && connected],
    ['Messages', 'messages', settings.show_info_messages && isViewer],
    ['Support', 'support', settings.show_info_support && isViewer],
    ['Apps', 'apps', settings.show_info_apps && storeLinks().length > 0 && isViewer && connected],
    ['About', 'about', settings.show_info_about],
    ['Devices', 'devices', settings.show_info_devices && connected],
    ['Logout', 'logout', settings.show_info_logout],
    ['Updates', 'updates', settings.show_info_updates && isViewer && updatesItself],
    ['Refresh', 'refresh', settings.show_info_refresh],
    ['Disclaimer', 'disclaimer', settings.show_info_disclaimer && isViewer],
  ]
  return entries.filter(([, , isShown]) => isShown).map(([menu, name]) => ({ menu, name }))
}
