// Measures how long a stream really plays, without pauses and stalls.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { onPlayerEvents, type PlayerEvents, type PlayerHandle } from './playerHandle'

export type TrackedPlayer = PlayerEvents & Pick<PlayerHandle, 'currentTime'>

/** `onPlayed` gets a played interval in seconds and, except in ads, the position that was reached. */
export function trackWatchTime(
  handle: TrackedPlayer,
  onPlayed: (seconds: number, position?: number) => void,
  onEnd: () => void,
) {
  let adPosition: number | undefined

  const now = () => ({ position: adPosition ?? handle.currentTime, at: awakeTimeMs() })
  let last: ReturnType<typeof now> | undefined = now()
  let isStopped = false
  const onPlaying = () => {
    isStopped = false
    last ??= now()
  }
  const onStopped = () => {
    isStopped = true
    last = undefined
  }
  /**
   * Counts the smaller one of the elapsed time and the change of position: time also passes during a stall, and a seek
   * changes the position.
   */
  function measure(reached = now()): void {
    if (last?.position === reached.position) return
    const seconds = last ? Math.min(reached.position - last.position, (reached.at - last.at) / 1000) : 0
    last = isStopped ? undefined : reached
    onPlayed(Math.max(0, seconds), adPosition === undefined ? reached.position : undefined)
  }

  const stop = onPlayerEvents(handle, {
    loadeddata() {
      last = undefined
    },
    playing: onPlaying,
    timeupdate: () => measure(),
    pause: onStopped,
    waiting: onStopped,
    error: onStopped,
    sourcechange: onStopped,
    ended() {
      onStopped()
      onEnd()
    },
    adevent({ subType, ad: { maxDuration = 0, remainingDuration = 0 } }) {
      if (subType === 'updateadbreak') {
        adPosition = maxDuration - remainingDuration
        measure()
      } else if (subType === 'adend' || subType === 'adskip') {
        measure({ ...now(), position: Number.POSITIVE_INFINITY })
        last = undefined
      } else if (subType === 'adbegin' || subType === 'adbreakend') {
        adPosition = subType === 'adbegin' ? 0 : undefined
        last = undefined
      }
    },
  })
  return () => {
    stop()
    if (!isStopped) measure()
  }
}
