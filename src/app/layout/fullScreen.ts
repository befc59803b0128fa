// Full screen is a player's. Whoever wants it asks here, and the viewer may end it in the browser's own way too.
import { useSyncExternalStore } from 'react'
import { setFullScreen } from '../../host/window/fullScreen'
import { lockOrientation } from '../../host/window/orientation'
import { isFullScreen, onFullScreenChange, setPseudoFullScreen } from '../../host/window/windowSize'
import { isPhone, isWeb } from '../device/platform'
import { Navigation } from '../routes/navigation'
import { useIsCovered } from '../routes/page'
import { isPlayerRoute } from '../routes/routeNames'

/** How many pages stood open, up to the player that has asked. */
let askedAt = 0
const openPages = () => Navigation.getState()?.routes.length ?? 0

/** For the player in front. A browser grants it only in answer to a press; an installed app has the screen already. */
export function setPlayerFullScreen(isWanted: boolean): void {
  if (isWanted === isFullScreen()) return
  askedAt = openPages()
  if (isWeb()) setFullScreen(isWanted)
  else setPseudoFullScreen(isWanted)
}

export const toggleFullScreen = (): void => setPlayerFullScreen(!isFullScreen())

/** Whether the caller's page has it. */
export function useFullScreen(): boolean {
  const isFull = useSyncExternalStore(onFullScreenChange, isFullScreen)
  return !useIsCovered() && isFull
}

/** It ends with the player that has asked. One that opens over it, or in its place, goes on in it. */
function endWithPlayer(): void {
  const route = Navigation.getCurrentRoute()?.name ?? ''
  if (isFullScreen() && (openPages() < askedAt || !isPlayerRoute(route))) setPlayerFullScreen(false)
}

Navigation.subscribe(endWithPlayer)
onFullScreenChange(() => {
  // The browser may grant it after the player has gone.
  endWithPlayer()
  // A phone's pages stand upright, and a picture that has the screen lies on its side.
  document.documentElement.toggleAttribute('data-turns-with-device', isFullScreen())
  if (isPhone()) lockOrientation(isFullScreen() ? 'landscape' : 'portrait-up')
})
