// The timer that hides a player's controls. A dialog that they draw would go with them, so they stay while one is open.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'

let keepers = 0
/** Those that run, each as what starts it anew. */
const running = new Set<() => void>()

export const isAutoHideSuspended = (): boolean => keepers > 0

/** Until the returned function is called, and then as long as after any other sign of the viewer. */
export function suspendAutoHide(): () => void {
  keepers++
  return () => {
    keepers--
    for (const restart of running) restart()
  }
}

/** Hides nothing while `isHeld`. */
export function createAutoHideTimer(hide: () => void, isHeld: () => boolean, ms = HIDE_CONTROLS_TIMEOUT_MS) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function stop(): void {
    clearTimeout(timer)
    running.delete(restart)
  }
  function restart(): void {
    clearTimeout(timer)
    running.add(restart)
    timer = setTimeout(() => (keepers > 0 || isHeld() ? restart() : hide()), ms)
  }
  return { restart, stop }
}
