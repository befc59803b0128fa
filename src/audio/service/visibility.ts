// When the mini player shows, and when the picture takes the whole screen.
import { isPWA, isPWATablet, isTV } from '../../app/device/platform'
import { setFullScreen } from '../../host/window/fullScreen'
import { lockOrientation } from '../../host/window/orientation'
import { audioStore } from './audioStore'
import { isAudioBlockedRoute } from './blockedRoutes'
import { onPause } from './transport'

// Counted, because a new player screen may be there before the old one is gone.
let playerScreens = 0
let isHideAsked = false

export function onMountPlayerScreen(): void {
  playerScreens += 1
  if (!isTV()) audioStore.setState({ showMiniControls: false })
}

export function onUnmountPlayerScreen(): void {
  playerScreens = Math.max(0, playerScreens - 1)
  if (playerScreens === 0) showMiniPlayer()
}

export function showMiniPlayer(): void {
  if (audioStore.getState().type && (playerScreens === 0 || isTV())) audioStore.setState({ showMiniControls: true })
}

/** For a video that has the viewer's attention. */
export function pauseForVideo(): void {
  // Also when it is paused already: a broken line must not bring it back.
  if (audioStore.getState().type) onPause()
}

export function softHide(): void {
  isHideAsked = true
  audioStore.setState({ softHidden: true })
  pauseForVideo()
}

/** Whether a trailer has the page, and with it the keys. */
export const hasMadeWay = (): boolean => isHideAsked

export function unHide(): void {
  isHideAsked = false
  audioStore.setState({ softHidden: false })
}

export function makeWayForRoute(route: string): void {
  const isBlocked = isAudioBlockedRoute(route)
  const softHidden = (isBlocked && !isTV()) || isHideAsked
  if (softHidden !== audioStore.getState().softHidden) audioStore.setState({ softHidden })
  if (isBlocked) pauseForVideo()
}

export function setFullScreenPlayer(fullScreenPlayer: boolean): void {
  if (fullScreenPlayer === audioStore.getState().fullScreenPlayer) return
  audioStore.setState({ fullScreenPlayer })
  if (isPWA() || isPWATablet()) setFullScreen(fullScreenPlayer)
  else lockOrientation(fullScreenPlayer ? 'landscape' : 'portrait-up')
}

export function enterPWAFullscreen(): void {
  if (isPWA() || isPWATablet()) setFullScreenPlayer(true)
}
