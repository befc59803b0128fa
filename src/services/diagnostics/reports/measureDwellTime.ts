import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { onPageHide, onPageShow } from '../../../base/host/appState'

const nowInSeconds = () => Math.floor(awakeTimeMs() / 1000)

/** If the browser restores the application from its cache, a new measurement begins. */
export function measureDwellTime(onEnd: (seconds: number, isClosing: boolean) => void): () => void {
  let since: number | undefined = nowInSeconds()
  function end(isClosing: boolean): void {
    if (since === undefined) return
    const seconds = nowInSeconds() - since
    since = undefined
    onEnd(seconds, isClosing)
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
