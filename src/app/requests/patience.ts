import { onAppState } from '../../host/appState'
import { onPress } from '../../host/input/presses'
import { onReachable } from '../../host/reachability'
import { pauseBeforeRetry } from '../clocks/spread'

/**
 * A start asks for more than the rest of an evening, and after an outage whatever was switched on meanwhile has its own
 * still before it. A hiccup is over by the second try.
 */
export const pauseOfStart = (failures: number): number =>
  pauseBeforeRetry(failures, { first: 1500, growth: 4, longest: 300_000 })

/**
 * For somebody who waits for the service. A pause ends at once when something is pressed, the line is back or the
 * application is in front again, and those that follow are short ones.
 */
export function createPatience(pauseAfter = pauseOfStart) {
  let failures = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let endPause = () => {}
  const hear = () => {
    failures = 0
    endPause()
  }
  const stops = [onPress(hear), onReachable(hear), onAppState(state => state === 'active' && hear())]
  return {
    pause: () =>
      new Promise<void>(resolve => {
        endPause = resolve
        timer = setTimeout(resolve, pauseAfter(failures++))
      }),
    /** Nobody waits any more: a pause that has begun doesn't end. */
    end(): void {
      clearTimeout(timer)
      for (const stop of stops) stop()
    },
  }
}
