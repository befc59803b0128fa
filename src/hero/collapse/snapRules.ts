// How much of the wheel or of a drag it takes to send the hero away, and to bring it back.
import type { SnapState } from '../heroCollapse'

export const SNAP_DURATION_MS = 300
const WHEEL_THRESHOLD_PX = 10
/** Far more than to collapse: who scrolls up to the first row shouldn't run on into the hero. */
const EXPAND_WHEEL_THRESHOLD_PX = 160
const EXPAND_WHEEL_RESET_MS = 200
const PAN_THRESHOLD_PX = 50

/** `distance` counts downwards. */
export function getDragSnapState(distance: number, isAtTop: boolean): SnapState | undefined {
  if (distance <= -PAN_THRESHOLD_PX) return 'collapsed'
  return isAtTop && distance >= PAN_THRESHOLD_PX ? 'expanded' : undefined
}

/** Adds up the turns of a wheel, as long as they follow each other and go the same way. */
export function createWheelSnapDetector() {
  let sum = 0
  let lastTime = 0
  return (down: number, time: number, isAtTop: boolean): SnapState | undefined => {
    if (time - lastTime > EXPAND_WHEEL_RESET_MS || sum * down < 0) sum = 0
    lastTime = time
    sum = down > 0 || isAtTop ? sum + down : 0
    if (sum >= WHEEL_THRESHOLD_PX) return 'collapsed'
    return sum <= -EXPAND_WHEEL_THRESHOLD_PX ? 'expanded' : undefined
  }
}
