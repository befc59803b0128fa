/** The pages that show inside "Settings": by their entry, the name under which each is registered as a screen. */
export const SETTINGS_PAGES = {
  Manual: 'Settings/Manual',
  Registration: 'Settings/Registration',
  Subscription: 'Settings/Subscription',
  Messages: 'Settings/Messages',
  Support: 'Settings/Support',
  Apps: 'Settings/Apps',
  About: 'Settings/About',
  Devices: 'Settings/Devices',
  Updates: 'Settings/Updates',
  Disclaimer: 'Settings/Disclaimer',
} as const

export type SettingsPage = keyof typeof SETTINGS_PAGES
