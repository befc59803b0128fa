// Locks the orientation of a phone's screen, which browsers may refuse outside full screen.
import { testSwitch } from '../testSwitch'

type Orientation = 'landscape' | 'portrait-up'

const requested = testSwitch<{ lock?: Orientation }>('orientation', {})

export function lockOrientation(orientation: Orientation): void {
  requested.lock = orientation
  const { lock } = (screen.orientation ?? {}) as { lock?: (orientation: string) => Promise<void> }
  lock?.call(screen.orientation, orientation === 'landscape' ? orientation : 'portrait').catch(() => {})
}
