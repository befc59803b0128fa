// The timer that hides a player's controls. Suspend it while the controls render a dialog.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../base/app/constants'

let suspensions = 0
/** The `restart` functions of the timers that were started and not stopped. */
const runningTimers = new Set<() => void>()

/** Prevents the timers from hiding any controls. The returned function ends this suspension. */
export function suspendAutoHide(): () => void {
  suspensions++
  return () => {
    suspensions--
    for (const restart of runningTimers) restart()
  }
}

/**
 * Calls `hide` when `ms` have passed since the last `restart`, unless the timers are suspended or `mustStay` returns
 * true.
 */
export function createAutoHideTimer(hide: () => void, mustStay: () => boolean, ms = HIDE_CONTROLS_TIMEOUT_MS) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function stop(): void {
    clearTimeout(timer)
    runningTimers.delete(restart)
  }
  function restart(): void {
    clearTimeout(timer)
    runningTimers.add(restart)
    timer = setTimeout(() => (suspensions > 0 || mustStay() ? restart() : hide()), ms)
  }
  return { restart, stop }
}
