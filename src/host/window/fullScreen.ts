import { isFullScreen } from './windowSize'

// Older versions of Safari know only their own names.
const ENTER = ['requestFullscreen', 'webkitRequestFullscreen']
const LEAVE = ['exitFullscreen', 'webkitExitFullscreen']

/**
 * The whole page goes full screen, not a video alone: controls and dialogs stay over the picture. A browser grants it only
 * in answer to a press, and some never do.
 */
export function setFullScreen(isWanted: boolean): void {
  if (isWanted === isFullScreen()) return
  const [owner, names] = isWanted ? [document.documentElement, ENTER] : [document, LEAVE]
  const methods = owner as unknown as Record<string, (() => Promise<void> | undefined) | undefined>
  const name = names.find(each => methods[each])
  if (name) methods[name]?.()?.catch(() => {})
}
