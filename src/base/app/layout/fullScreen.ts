// Controls full screen for the players.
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

let openPagesAtRequest = 0
const openPages = () => Navigation.getState()?.routes.length ?? 0

/** Uses the browser's full screen only on the web, because the other builds already fill the screen. */
export function setPlayerFullScreen(isOn: boolean): void {
  if (isOn === isFullScreen()) return
  openPagesAtRequest = openPages()
  if (isWeb()) setFullScreen(isOn)
  else setPseudoFullScreen(isOn)
}

export const toggleFullScreen = (): void => setPlayerFullScreen(!isFullScreen())

/** Whether the caller's page is in front and in full screen. */
export function useIsFullScreen(): boolean {
  const isFull = useSyncExternalStore(onFullScreenChange, isFullScreen)
  return !useIsCovered() && isFull
}

/** Ends full screen when the player has closed, or when a page other than a player covers it. */
function endWithPlayer(): void {
  const route = Navigation.getCurrentRoute()?.name ?? ''
  if (isFullScreen() && (openPages() < openPagesAtRequest || !isPlayerRoute(route))) setPlayerFullScreen(false)
}

function turnVideosWithDevice(): void {
  const route = Navigation.getCurrentRoute()?.name ?? ''
  const fillsScreen = !isWeb() && isPlayerRoute(route) && !isAudioPlayerRoute(route) && route !== S.Vertical_Player
  setTurningWithDevice(isFullScreen() || fillsScreen)
}

// Also called at once, because a player may already be open when this file loads.
turnVideosWithDevice()
Navigation.subscribe(() => {
  endWithPlayer()
  turnVideosWithDevice()
})
onFullScreenChange(() => {
  // Full screen may have to end at once, because a browser may enter it only after the player has closed.
  endWithPlayer()
  turnVideosWithDevice()
  if (isPhone()) lockOrientation(isFullScreen() ? 'landscape' : 'portrait-up')
})
