// Turning the screen of a phone. A web page can't; what was asked for is kept, and a test reads it.
import { testSwitch } from './testSwitch'

type Orientation = 'landscape' | 'portrait-up'

const asked = testSwitch<{ lock?: Orientation }>('orientation', {})

export function lockOrientation(orientation: Orientation): void {
  asked.lock = orientation
}
