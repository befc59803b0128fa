import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { uiStore } from '../../base/app/stores/uiStore'

/** While one of these pages is in front, audio is paused and ignores the media keys. */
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

/** Opening one of these pages stops the audio service. */
export const AUDIO_ENDING_ROUTES: readonly string[] = [S.Profiles, S.Loader, S.Login]

export const isAudioBlockedRoute = (route: string | undefined): boolean => AUDIO_BLOCKED_ROUTES.includes(route ?? '')

/** A game counts as a video here. */
export const isVideoInFront = (): boolean =>
  isAudioBlockedRoute(getCurrentScreenNameByRef()) || uiStore.getState().hideNavbar

/** The listener is called when `isVideoInFront` may have changed. */
export function onVideoInFrontChange(listener: () => void): () => void {
  const subscriptions = [Navigation.subscribe(listener), uiStore.subscribe(listener)]
  return () => {
    for (const unsubscribe of subscriptions) unsubscribe()
  }
}
