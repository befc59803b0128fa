// What the keys of a remote control do while the whole trailer plays. The back key has a handler of its own.
import { LONG_SEEK_INTERVAL_MS } from '../../app/constants'
import { getCurrentFocus } from '../../focus/focus'
import type { RemoteEvent } from '../../focus/moving/remote'
import type { TrailerSession } from './trailerSession'

const STEPS = new Map([
  ['left', -10],
  ['right', 10],
])

export function createTrailerKeys(run: TrailerSession) {
  let longSeek: ReturnType<typeof setInterval> | undefined
  /** The key that brought the controls back, until it is let go: it does nothing else. */
  let waking: string | undefined
  const stopLongSeek = () => clearInterval(longSeek)

  function seekBy(step: number): void {
    run.resetControlsTimeout()
    run.forwardRewind(step)
  }

  function onKey({ eventType: key, eventKeyAction: action }: RemoteEvent): void {
    const { watchTrailer, trailerControlsShown } = run.store.getState()
    if (!watchTrailer) return
    const step = STEPS.get(key)
    if (action === 'up') {
      if (step) stopLongSeek()
      run.resetControlsTimeout()
      return
    }
    const isDown = action === 'down'
    if (isDown) waking = trailerControlsShown ? undefined : key
    run.resetControlsTimeout()
    const isOnScrubber = waking !== key && getCurrentFocus() === 'scrubber'
    if (step && isOnScrubber) {
      stopLongSeek()
      if (isDown) seekBy(step)
      else longSeek = setInterval(() => seekBy(step), LONG_SEEK_INTERVAL_MS)
    } else if (!isDown) return
    else if (key === 'playPause' || (key === 'select' && isOnScrubber)) run.togglePause()
    else if (key === 'play' || key === 'pause') run.setPaused(key === 'pause')
  }

  return { onKey, stopLongSeek }
}
