import { isFullScreen } from './windowSize'

/**
 * The whole page goes full screen, not a video alone: controls and dialogs stay over the picture. A browser grants it only
 * in answer to a press, and some never do.
 */
export function setFullScreen(isWanted: boolean): void {
  if (isWanted === isFullScreen()) return
  const asked = isWanted ? document.documentElement.requestFullscreen?.() : document.exitFullscreen?.()
  asked?.catch(() => {})
}
