// Playing on another device. A web page finds no receiver; a test can put one there.
import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

export type CastingStatus = 'Chromecast' | 'Airplay'

const controls = testSwitch('casting', { receivers: [] as CastingStatus[] })
const listeners = createListeners<[]>()
let status: CastingStatus | undefined

function setStatus(next: CastingStatus | undefined): void {
  if (next === status) return
  status = next
  listeners.tell()
}

export const casting = {
  isAvailable: (kind: CastingStatus): boolean => controls.receivers.includes(kind),
  status: () => status,
  /** Whether a receiver took over. */
  start(kind: CastingStatus): boolean {
    if (casting.isAvailable(kind)) setStatus(kind)
    return status === kind
  },
  stop: (): void => setStatus(undefined),
  onChange: listeners.add,
}
