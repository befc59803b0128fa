// Handles the remote control while the full trailer plays.
import { LONG_SEEK_INTERVAL_MS } from '../../../base/app/constants'
import { getCurrentFocus } from '../../../kit/focus/focus'
import type { RemoteEvent } from '../../../kit/focus/moving/remote'
import type { TrailerSession } from './session'

const STEPS = new Map([
  ['left', -10],
  ['right', 10],
])

export function createTrailerKeys(trailer: TrailerSession) {
  let longSeek: ReturnType<typeof setInterval> | undefined
  /** The key that showed the hidden controls, and doesn't act on the seek bar while it is held. */
  let wakeKey: string | undefined
  const stopLongSeek = () => clearInterval(longSeek)

  function seekBy(step: number): void {
    trailer.resetControlsTimeout()
    trailer.forwardRewind(step)
  }

  function onKey({ eventType: key, eventKeyAction: action }: RemoteEvent): void {
    const { watchTrailer, trailerControlsShown } = trailer.store.getState()
    if (!watchTrailer) return
    const step = STEPS.get(key)
    if (action === 'up') {
      if (step) stopLongSeek()
      trailer.resetControlsTimeout()
      return
    }
    const isDown = action === 'down'
    if (isDown) wakeKey = trailerControlsShown ? undefined : key
    trailer.resetControlsTimeout()
    const isOnScrubber = wakeKey !== key && getCurrentFocus() === 'scrubber'
    if (step && isOnScrubber) {
      stopLongSeek()
      if (isDown) seekBy(step)
      else longSeek = setInterval(() => seekBy(step), LONG_SEEK_INTERVAL_MS)
    } else if (!isDown) return
    else if (key === 'playPause' || (key === 'select' && isOnScrubber)) trailer.togglePause()
    else if (key === 'play' || key === 'pause') trailer.setPaused(key === 'pause')
  }

  return { onKey, stopLongSeek }
}
