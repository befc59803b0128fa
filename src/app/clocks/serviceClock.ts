// The one clock for every date that the service, a signed address or another device sees. A television's own may be years
// behind until it is set, so that counts only until the service tells the time, and after a jump until it tells it again.
import { browserStorage } from '../../host/stored/storage'

/** An answer is under way for a while: a device that is ahead by no more is right. */
const LONGEST_WAY_MS = 15_000
/** The page's own clock goes evenly, but it stands still while a television sleeps. */
const JUMP_MS = 60_000

const HEARD = 'heardTime'

/** What the service said last, with the device's and the page's time of that moment. */
let told = heardBefore()

/** A device that starts without a connection knows at least how late it was. */
function heardBefore(): Record<'service' | 'device' | 'page', number> {
  let service = 0
  try {
    service = Number(browserStorage.get(HEARD)) || 0
  } catch {}
  return { service, device: Number.NaN, page: performance.now() }
}

export function noteServiceTime(ms: number): void {
  const device = Date.now()
  const isRight = ms <= device && device < ms + LONGEST_WAY_MS
  told = { service: isRight ? device : ms, device, page: performance.now() }
  try {
    browserStorage.set(HEARD, String(told.service))
  } catch {}
}

/** False until the service tells it, and after a jump until it tells it again. */
export const isServiceTimeKnown = (): boolean =>
  Math.abs(Date.now() - told.device - (performance.now() - told.page)) <= JUMP_MS

/** Unix milliseconds. */
export function serviceTime(): number {
  const device = Date.now()
  if (isServiceTimeKnown()) return told.service + device - told.device
  return Math.max(device, Math.floor(told.service + performance.now() - told.page))
}

/** Unix seconds. */
export const serviceNow = (): number => Math.floor(serviceTime() / 1000)

/** What changes while the application runs is asked for anew after this. */
export const FRESH_MS = 300_000

/** For the address of such a file. All devices ask for the same one meanwhile, so that caches on the way can answer. */
export const addressTime = (): number => Math.floor(serviceTime() / FRESH_MS) * (FRESH_MS / 1000)
