import { isFullScreen, setPseudoFullScreen } from './windowSize'

// Older versions of Safari know only their own names.
const ENTER = ['requestFullscreen', 'webkitRequestFullscreen']
const LEAVE = ['exitFullscreen', 'webkitExitFullscreen']

function methodOf(owner: object, names: string[]): (() => Promise<void> | undefined) | undefined {
  const methods = owner as Record<string, (() => Promise<void> | undefined) | undefined>
  return names
    .map(name => methods[name])
    .find(Boolean)
    ?.bind(owner)
}

/**
 * The whole page goes full screen, not a video alone: controls and dialogs stay over the picture. A browser grants it only
 * in answer to a press, and some never do. Where it has no such thing, whoever follows `isFullScreen` fills the page.
 */
export function setFullScreen(isWanted: boolean): void {
  if (isWanted === isFullScreen()) return
  const enter = methodOf(document.documentElement, ENTER)
  if (!enter) setPseudoFullScreen(isWanted)
  else (isWanted ? enter : methodOf(document, LEAVE))?.()?.catch(() => {})
}
