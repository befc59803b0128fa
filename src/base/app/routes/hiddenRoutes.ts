import { PLAYER_ROUTES } from './routeNames'
import { ScreenNames } from './screenNames'

/** Routes without a menu. */
export const HIDDEN_ROUTES: readonly string[] = [
  ...PLAYER_ROUTES.filter(name => name !== ScreenNames.Trailer_Player),
  ScreenNames.Profile_Add,
  ScreenNames.Loader,
  ScreenNames.Login,
  ScreenNames.LoginCode,
  ScreenNames.Code,
  ScreenNames.LoginForConnect,
  ScreenNames.Forgot,
  ScreenNames.Forgot_Code,
  ScreenNames.Forgot_NewPassword,
  ScreenNames.Forgot_Success,
  ScreenNames.Onboarding,
  ScreenNames.Profile_Edit,
  ScreenNames.Switch_Profile,
  ScreenNames.Profiles,
  ScreenNames.Sharing,
  ScreenNames.Register,
  ScreenNames.Language,
  ScreenNames.Services,
  ScreenNames.GetStarted,
  ScreenNames.Anonymous,
]

export const canShowMenu = (route: string | undefined): boolean => Boolean(route) && !HIDDEN_ROUTES.includes(route!)

/** On web-based televisions, menus other than the drawer are hidden on these routes too. */
const HIDDEN_NAVIGATOR_ROUTES: readonly string[] = [
  ...HIDDEN_ROUTES,
  ScreenNames.Trailer_Player,
  ScreenNames.Connect,
  ScreenNames.Disclaimer,
  ScreenNames.Change,
  ScreenNames.NoInternet,
  ScreenNames.Pwa,
]

export const isNavigatorRouteHidden = (route: string | undefined): boolean =>
  !route || HIDDEN_NAVIGATOR_ROUTES.includes(route)
