// Locks the orientation of a phone's screen. Chrome on Android allows that only in full screen, Safari not at all.
// Tests read the requested orientation.
import { testSwitch } from '../testSwitch'

type Orientation = 'landscape' | 'portrait-up'

const requested = testSwitch<{ lock?: Orientation }>('orientation', {})

export function lockOrientation(orientation: Orientation): void {
  requested.lock = orientation
  const { lock } = (screen.orientation ?? {}) as { lock?: (orientation: string) => Promise<void> }
  lock?.call(screen.orientation, orientation === 'landscape' ? orientation : 'portrait').catch(() => {})
}
