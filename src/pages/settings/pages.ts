// The pages within the settings, by the `menu` of their entry.
import type { ComponentType } from 'react'
import type { Route } from '../../base/app/routes/routeTree'
import { AboutScreen } from '../about/AboutScreen'
import { Apps } from '../about/Apps'
import { DisclaimerScreen } from '../account/Disclaimer'
import { ManualScreen } from '../help/ManualScreen'
import { SupportScreen } from '../help/SupportScreen'
import { UpdatesScreen } from '../help/UpdatesScreen'
import { SubscriptionScreen } from '../subscription/SubscriptionScreen'
import { DevicesScreen } from './account/DevicesScreen'
import { MessagesScreen } from './account/MessagesScreen'
import { Registration } from './account/Registration'

export const SETTINGS_PAGES = {
  Manual: ManualScreen,
  Registration,
  Subscription: SubscriptionScreen,
  Messages: MessagesScreen,
  Support: SupportScreen,
  Apps,
  About: AboutScreen,
  Devices: DevicesScreen,
  Updates: UpdatesScreen,
  Disclaimer: DisclaimerScreen,
} satisfies Record<string, ComponentType<{ route: Route }>>

export type SettingsPage = keyof typeof SETTINGS_PAGES

export const isSettingsPage = (menu: string): menu is SettingsPage => Object.hasOwn(SETTINGS_PAGES, menu)

/** The page that is shown beside the list of entries at first. */
export function initialPageOf(entries: readonly { menu: string }[]): SettingsPage | undefined {
  const pages = entries.map(({ menu }) => menu).filter(isSettingsPage)
  return pages.includes('About') ? 'About' : pages[0]
}
