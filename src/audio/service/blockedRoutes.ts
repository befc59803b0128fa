import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { uiStore } from '../../app/stores/uiStore'

/** While one of these is in front, the audio is paused and the keys aren't its own. */
export const AUDIO_BLOCKED_ROUTES: readonly string[] = [
  S.Movie_Player,
  S.Series_Player,
  S.Course_Player,
  S.Channel_Player,
  S.CatchupTV_Player,
  S.Recording_Player,
  S.Short_Player,
  S.Vertical_Player,
  S.Game_Webview,
  S.Cam_Player,
  S.Playlist_Player,
]

/** These end the audio. */
export const AUDIO_ENDING_ROUTES: readonly string[] = [S.Profiles, S.Loader, S.Login]

export const isAudioBlockedRoute = (route: string | undefined): boolean => AUDIO_BLOCKED_ROUTES.includes(route ?? '')

/** A film, a game or a trailer has the page in front, and with it the keys. */
export const isVideoInFront = (): boolean =>
  isAudioBlockedRoute(getCurrentScreenNameByRef()) || uiStore.getState().hideNavbar

/** Told whenever that may have changed. Until the returned function is called. */
export function onVideoInFrontChange(listener: () => void): () => void {
  const ends = [Navigation.subscribe(listener), uiStore.subscribe(listener)]
  return () => {
    for (const end of ends) end()
  }
}
