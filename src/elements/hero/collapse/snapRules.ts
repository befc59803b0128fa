// The distances by wheel or drag that collapse the hero, and that expand it again.
import type { SnapState } from '../heroCollapse'

export const SNAP_DURATION_MS = 300
const WHEEL_THRESHOLD_PX = 10
/** Larger than `WHEEL_THRESHOLD_PX`, because scrolling up to the first row must not expand the hero by accident. */
const EXPAND_WHEEL_THRESHOLD_PX = 160
const EXPAND_WHEEL_RESET_MS = 200
const PAN_THRESHOLD_PX = 50

/** `distance` is positive for a drag downwards. */
export function getDragSnapState(distance: number, isAtTop: boolean): SnapState | undefined {
  if (distance <= -PAN_THRESHOLD_PX) return 'collapsed'
  return isAtTop && distance >= PAN_THRESHOLD_PX ? 'expanded' : undefined
}

/** Sums up consecutive turns of the wheel in one direction. */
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
