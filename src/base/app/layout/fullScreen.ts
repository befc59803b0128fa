// Controls full screen for the players. The viewer can also leave it with the browser's own controls.
import { useSyncExternalStore } from 'react'
import { setFullScreen } from '../../host/window/fullScreen'
import { lockOrientation } from '../../host/window/orientation'
import { setTurningWithDevice } from '../../host/window/pageRotation'
import { isFullScreen, onFullScreenChange, setPseudoFullScreen } from '../../host/window/windowSize'
import { isPhone, isWeb } from '../device/platform'
import { isAudioPlayerRoute } from '../routes/audioPlayerRoutes'
import { Navigation } from '../routes/navigation'
import { useIsCovered } from '../routes/page'
import { isPlayerRoute } from '../routes/routeNames'
import { ScreenNames as S } from '../routes/screenNames'

/** The number of open pages when the player requested full screen. */
let openPagesAtRequest = 0
const openPages = () => Navigation.getState()?.routes.length ?? 0

/**
 * Turns full screen on or off for the player in front. Browsers enter it only in response to a press; the other builds
 * always fill the screen, so for them only the state changes.
 */
export function setPlayerFullScreen(isOn: boolean): void {
  if (isOn === isFullScreen()) return
  openPagesAtRequest = openPages()
  if (isWeb()) setFullScreen(isOn)
  else setPseudoFullScreen(isOn)
}

export const toggleFullScreen = (): void => setPlayerFullScreen(!isFullScreen())

/** Whether the caller's page is in front and in full screen. */
export function useFullScreen(): boolean {
  const isFull = useSyncExternalStore(onFullScreenChange, isFullScreen)
  return !useIsCovered() && isFull
}

/**
 * Ends full screen when the player that requested it closes. A player that opens above it or replaces it stays in full
 * screen.
 */
function endWithPlayer(): void {
  const route = Navigation.getCurrentRoute()?.name ?? ''
  if (isFullScreen() && (openPages() < openPagesAtRequest || !isPlayerRoute(route))) setPlayerFullScreen(false)
}

/**
 * A phone shows pages in portrait, however it is held, but full-screen videos in landscape. In the phone build, the
 * video players always fill the screen.
 */
function turnVideosWithDevice(): void {
  const route = Navigation.getCurrentRoute()?.name ?? ''
  const fillsScreen = !isWeb() && isPlayerRoute(route) && !isAudioPlayerRoute(route) && route !== S.Vertical_Player
  setTurningWithDevice(isFullScreen() || fillsScreen)
}

// This file is loaded with the first player, which may be open already.
turnVideosWithDevice()
Navigation.subscribe(() => {
  endWithPlayer()
  turnVideosWithDevice()
})
onFullScreenChange(() => {
  // A browser may enter full screen so late that the player has already closed. Full screen then ends at once.
  endWithPlayer()
  turnVideosWithDevice()
  if (isPhone()) lockOrientation(isFullScreen() ? 'landscape' : 'portrait-up')
})
