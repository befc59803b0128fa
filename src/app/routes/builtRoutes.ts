// Routes whose page isn't built yet. No button, tile or menu entry leads to one. Whoever builds a page takes it out here.
import { ScreenNames as S } from './screenNames'
import { SETTINGS_PAGES } from './settingsPages'

const NOT_BUILT: ReadonlySet<string> = new Set([
  S.Onboarding,
  S.Services,
  S.Connect,
  S.LoginCode,
  S.Sharing,
  S.Pwa,
  S.Register,
  S.GetStarted,
  S.Anonymous,
  S.Forgot,
  S.Change,
  S.Disclaimer,
  S.Profile_Add,
  S.Profile_Edit,
  SETTINGS_PAGES.Manual,
  SETTINGS_PAGES.Registration,
  SETTINGS_PAGES.Subscription,
  SETTINGS_PAGES.Messages,
  SETTINGS_PAGES.Support,
  SETTINGS_PAGES.Apps,
  SETTINGS_PAGES.About,
  SETTINGS_PAGES.Devices,
  SETTINGS_PAGES.Updates,
  SETTINGS_PAGES.Disclaimer,
  S.Search,
  S.Album,
  S.Podcast,
  S.Audiobook,
])

export const isRouteBuilt = (name: string): boolean => !NOT_BUILT.has(name)
