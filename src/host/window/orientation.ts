// Turning the screen of a phone. A web page may only while it fills the screen, and in few browsers; what was asked for
// is kept, and a test reads it.
import { testSwitch } from '../testSwitch'

type Orientation = 'landscape' | 'portrait-up'

const asked = testSwitch<{ lock?: Orientation }>('orientation', {})

export function lockOrientation(orientation: Orientation): void {
  asked.lock = orientation
  const { lock } = (screen.orientation ?? {}) as { lock?: (orientation: string) => Promise<void> }
  lock?.call(screen.orientation, orientation === 'landscape' ? orientation : 'portrait').catch(() => {})
}
