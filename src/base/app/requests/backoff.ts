import { onAppState } from '../../host/appState'
import { onAnyPress } from '../../host/input/anyPress'
import { onReachable } from '../../host/reachability'
import { backoffDelay } from '../clocks/jitter'

/** A backoff that grows fast, because many devices may retry together after an outage. */
export const startupBackoffDelay = (failures: number): number =>
  backoffDelay(failures, { first: 1500, growth: 4, longest: 300_000 })

/** A press, a restored connection or a return to the application ends the current delay and resets the backoff. */
export function createBackoff(delayAfter = startupBackoffDelay) {
  let failures = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let endDelay = () => {}
  const reset = () => {
    failures = 0
    endDelay()
  }
  const stops = [onAnyPress(reset), onReachable(reset), onAppState(state => state === 'active' && reset())]
  return {
    pause: () =>
      new Promise<void>(resolve => {
        endDelay = resolve
        timer = setTimeout(resolve, delayAfter(failures++))
      }),
    /** After this, the promise of a current `pause()` never resolves. */
    end(): void {
      clearTimeout(timer)
      for (const stop of stops) stop()
    },
  }
}
