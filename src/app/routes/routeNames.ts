// Where each route lives: around the content screens stands the menu, players and the start flow fill the window.
import { ScreenNames as S } from './screenNames'

/** Shown inside the menu, as are the account's own pages. */
export const MENU_ROUTES = [
  S.GetStarted,
  S.LoginCode,
  S.Sharing,
  S.Code,
  S.LoginForConnect,
  S.Disclaimer,
  S.Home,
  S.Cams,
  S.Channels,
  S.Courses,
  S.Course,
  S.Movies,
  S.Movie,
  S.Categories,
  S.Shorts,
  S.Short,
  S.Verticals,
  S.Radio,
  S.Search,
  S.Series,
  S.Seasons,
  S.Podcasts,
  S.Podcast,
  S.Podcast_Episode,
  S.Music,
  S.Album,
  S.Actor,
  S.Artist,
  S.Host,
  S.Teacher,
  S.Author,
  S.Playlists,
  S.Playlists_Details,
  S.TV_Guide,
  S.Program,
  S.Programs,
  S.Recordings,
  S.Recording,
  S.Watchlist,
  S.My_Playlists,
  S.Playlist_Details,
  S.Favorites,
  S.Library,
  S.Library_Section,
  S.Rentals,
  S.Purchases,
  S.Downloads,
  S.Games,
  S.Education,
  S.Overview,
  S.ExtraScreen,
  S.Feeds,
  S.Feed,
  S.Audiobooks,
  S.Audiobook,
  S.News_Details,
  S.Anonymous,
  S.Wallet,
  S.Settings,
] as const

export const PLAYER_ROUTES = [
  S.Cam_Player,
  S.Channel_Player,
  S.CatchupTV_Player,
  S.Movie_Player,
  S.Short_Player,
  S.Vertical_Player,
  S.Series_Player,
  S.Podcast_Player,
  S.Radio_Player,
  S.Album_Player,
  S.Playlists_Player,
  S.Course_Player,
  S.Recording_Player,
  S.Game_Webview,
  S.Feed_Player,
  S.Audiobook_Player,
  S.Trailer_Player,
  S.Playlist_Player,
  S.Playlist_Audio_Player,
] as const

/** Start, sign-in and profiles. */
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

/** Of the two lists above, the pages that lead to an account. */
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
