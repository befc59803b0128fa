import { isFullScreen, setPseudoFullScreen } from './windowSize'

// Older versions of Safari have other names for these methods.
const ENTER = ['requestFullscreen', 'webkitRequestFullscreen']
const LEAVE = ['exitFullscreen', 'webkitExitFullscreen']

function methodOf(owner: object, names: string[]): (() => Promise<void> | undefined) | undefined {
  const methods = owner as Record<string, (() => Promise<void> | undefined) | undefined>
  return names
    .map(name => methods[name])
    .find(Boolean)
    ?.bind(owner)
}

/** Puts the whole page in full screen, because controls and dialogs wouldn't be visible over the video alone. */
export function setFullScreen(isWanted: boolean): void {
  if (isWanted === isFullScreen()) return
  const enter = methodOf(document.documentElement, ENTER)
  if (!enter) setPseudoFullScreen(isWanted)
  else (isWanted ? enter : methodOf(document, LEAVE))?.()?.catch(() => {})
}
