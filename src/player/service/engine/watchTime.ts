// For how long picture or sound really runs: not while it is paused, waits or has failed, nor while the device sleeps.
import { onPlayerEvents, type PlayerEvents, type PlayerHandle } from './playerHandle'

export type TrackedPlayer = PlayerEvents & Pick<PlayerHandle, 'currentTime'>

/**
 * Tells each stretch in seconds, with the place that was reached; an ad has none. `onEnd`: it has come to its end. The
 * returned function tells the rest.
 */
export function trackWatchTime(
  handle: TrackedPlayer,
  onRun: (seconds: number, place?: number) => void,
  onEnd: () => void,
) {
  let adPlace: number | undefined

  const now = () => ({ place: adPlace ?? handle.currentTime, at: performance.now() })
  let last: ReturnType<typeof now> | undefined = now()
  let stands = false
  const begin = () => {
    stands = false
    last ??= now()
  }
  const stand = () => {
    stands = true
    last = undefined
  }
  /** Neither is enough alone: the clock may go on while nothing runs, and a place jumps. */
  function look(reached = now()): void {
    if (last?.place === reached.place) return
    const seconds = last ? Math.min(reached.place - last.place, (reached.at - last.at) / 1000) : 0
    last = stands ? undefined : reached
    onRun(Math.max(0, seconds), adPlace === undefined ? reached.place : undefined)
  }

  const stop = onPlayerEvents(handle, {
    loadeddata() {
      last = undefined
    },
    playing: begin,
    timeupdate: () => look(),
    pause: stand,
    waiting: stand,
    error: stand,
    sourcechange: stand,
    ended() {
      stand()
      onEnd()
    },
    adevent({ subType, ad: { maxDuration = 0, remainingDuration = 0 } }) {
      if (subType === 'updateadbreak') {
        adPlace = maxDuration - remainingDuration
        look()
      } else if (subType === 'adend' || subType === 'adskip') {
        look({ ...now(), place: Number.POSITIVE_INFINITY })
        last = undefined
      } else if (subType === 'adbegin' || subType === 'adbreakend') {
        adPlace = subType === 'adbegin' ? 0 : undefined
        last = undefined
      }
    },
  })
  return () => {
    stop()
    if (!stands) look()
  }
}
