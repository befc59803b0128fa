import { ScreenNames } from './screenNames'

/** The routes that show no menu. */
export const HIDDEN_ROUTES: readonly string[] = [
  ScreenNames.Cam_Player,
  ScreenNames.Movie_Player,
  ScreenNames.Album_Player,
  ScreenNames.Playlists_Player,
  ScreenNames.Radio_Player,
  ScreenNames.Short_Player,
  ScreenNames.Vertical_Player,
  ScreenNames.Course_Player,
  ScreenNames.Series_Player,
  ScreenNames.Channel_Player,
  ScreenNames.Podcast_Player,
  ScreenNames.Profile_Add,
  ScreenNames.CatchupTV_Player,
  ScreenNames.Recording_Player,
  ScreenNames.Audiobook_Player,
  ScreenNames.Feed_Player,
  ScreenNames.Playlist_Player,
  ScreenNames.Playlist_Audio_Player,
  ScreenNames.Loader,
  ScreenNames.Login,
  ScreenNames.LoginCode,
  ScreenNames.Code,
  ScreenNames.LoginForConnect,
  ScreenNames.Forgot,
  ScreenNames.Forgot_Code,
  ScreenNames.Forgot_NewPassword,
  ScreenNames.Forgot_Success,
  ScreenNames.Game_Webview,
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

/** Televisions that run a web page hide the menu on some more. */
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
