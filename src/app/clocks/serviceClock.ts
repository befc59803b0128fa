// The service's time, as its signed addresses and refusals tell it. A television's own clock may be years behind until it
// is set, and a rental that began by it would have ended by then.
import { nowInSeconds } from './minuteClock'

/** The device's clock is finer than what is known of the service's: a signed address is used for an hour. */
const TOLERANCE_SECONDS = 2 * 3600

let known: { seconds: number; at: number } | undefined

export function noteServiceTime(ms: number): void {
  known = { seconds: ms / 1000, at: performance.now() }
}

/** Unix seconds. */
export function serviceNow(): number {
  const now = nowInSeconds()
  if (!known) return now
  const right = Math.floor(known.seconds + (performance.now() - known.at) / 1000)
  return Math.abs(now - right) > TOLERANCE_SECONDS ? right : now
}
