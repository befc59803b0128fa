// A dialog that a player's controls draw would go with them, so they stay while one is open.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'

let keepers = 0
let keptUntil = 0

/** Until the returned function is called, and then as long as after any other sign of the viewer. */
export function keepControls(): () => void {
  keepers++
  return () => {
    keepers--
    keptUntil = performance.now() + HIDE_CONTROLS_TIMEOUT_MS
  }
}

export const areControlsKept = (): boolean => keepers > 0 || performance.now() < keptUntil
