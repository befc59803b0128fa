// The timer that hides a player's controls. Suspend it while the controls render a dialog, which would disappear with
// them.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../base/app/constants'

let suspensions = 0
/** The restart function of each running timer. */
const runningTimers = new Set<() => void>()

/** Prevents the timers from hiding any controls. The returned function ends this suspension and restarts the timers. */
export function suspendAutoHide(): () => void {
  suspensions++
  return () => {
    suspensions--
    for (const restart of runningTimers) restart()
  }
}

/**
 * Calls `hide` when `restart` hasn't been called for `ms`. If `mustStay` returns true then, or the timers are
 * suspended, the time starts again instead.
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
