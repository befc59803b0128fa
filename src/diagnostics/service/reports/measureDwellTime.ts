import { onPageHide, onPageShow } from '../../../host/appState'

/** A television's clock may be set while a page is open. */
const nowInSeconds = () => Math.floor(performance.now() / 1000)

/**
 * Tells how many whole seconds a stay has lasted: when the returned function ends it, or when the browser closes the
 * page, which leaves no time for later. If the browser has kept that page and shows it again, a new stay begins.
 */
export function measureDwellTime(tell: (seconds: number, isClosing: boolean) => void): () => void {
  let since: number | undefined = nowInSeconds()
  function end(isClosing: boolean): void {
    if (since === undefined) return
    const seconds = nowInSeconds() - since
    since = undefined
    tell(seconds, isClosing)
  }
  const stopHiding = onPageHide(() => end(true))
  const stopShowing = onPageShow(() => {
    since ??= nowInSeconds()
  })
  return () => {
    stopHiding()
    stopShowing()
    end(false)
  }
}
