import { DETAILS_ROUTES, LIST_ROUTES, TYPE_PLAYER_ROUTES } from './contentRoutes'
import { ScreenNames as S } from './screenNames'

/** Pages that open in the stack of a menu, which may be hidden. */
export const MENU_ROUTES = [
  ...LIST_ROUTES,
  ...DETAILS_ROUTES,
  S.GetStarted,
  S.LoginCode,
  S.Sharing,
  S.Code,
  S.LoginForConnect,
  S.Disclaimer,
  S.Home,
  S.Categories,
  S.Search,
  S.Podcast_Episode,
  S.Actor,
  S.Artist,
  S.Host,
  S.Teacher,
  S.Author,
  S.TV_Guide,
  S.Programs,
  S.Watchlist,
  S.My_Playlists,
  S.Playlist_Details,
  S.Favorites,
  S.Library,
  S.Library_Section,
  S.Rentals,
  S.Purchases,
  S.Downloads,
  S.Education,
  S.Overview,
  S.ExtraScreen,
  S.News_Details,
  S.Anonymous,
  S.Wallet,
  S.Settings,
] as const

export const PLAYER_ROUTES = [
  ...TYPE_PLAYER_ROUTES,
  S.CatchupTV_Player,
  S.Trailer_Player,
  S.Playlist_Player,
  S.Playlist_Audio_Player,
] as const

/** Pages other than players that open outside of a menu. */
export const START_ROUTES = [
  S.Change,
  S.Language,
  S.Login,
  S.Loader,
  S.Profiles,
  S.Switch_Profile,
  S.Profile_Edit,
  S.Profile_Add,
  S.Onboarding,
  S.Forgot,
  S.Forgot_Code,
  S.Forgot_NewPassword,
  S.Forgot_Success,
  S.Connect,
  S.Services,
  S.NoInternet,
  S.Register,
  S.Pwa,
] as const

export const ACCOUNT_ROUTES = [
  S.Onboarding,
  S.Services,
  S.Anonymous,
  S.Connect,
  S.LoginCode,
  S.LoginForConnect,
  S.Code,
  S.Register,
  S.GetStarted,
  S.Change,
  S.Forgot,
  S.Forgot_Code,
  S.Forgot_NewPassword,
  S.Forgot_Success,
] as const

export type MenuRoute = (typeof MENU_ROUTES)[number]
export type RootRoute = (typeof PLAYER_ROUTES)[number] | (typeof START_ROUTES)[number]

const menuRoutes: ReadonlySet<string> = new Set(MENU_ROUTES)
const playerRoutes: ReadonlySet<string> = new Set(PLAYER_ROUTES)
const rootRoutes: ReadonlySet<string> = new Set([...PLAYER_ROUTES, ...START_ROUTES])

export const isMenuRoute = (name: string): boolean => menuRoutes.has(name)
export const isPlayerRoute = (name: string): boolean => playerRoutes.has(name)
export const isRootRoute = (name: string): boolean => rootRoutes.has(name)
