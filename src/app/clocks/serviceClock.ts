// The one clock for every date that the service, a signed address or another device sees. A television's own may be years
// behind until it is set, so that counts only until the service tells the time, and after a jump until it tells it again.

/** An answer is under way for a while: a device that is ahead by no more is right. */
const LONGEST_WAY_MS = 15_000
/** The page's own clock goes evenly, but it stands still while a television sleeps. */
const JUMP_MS = 60_000

const leadOverPage = () => Date.now() - performance.now()

/** By how much the device's clock is ahead of the service's, and was ahead of the page's then. */
let told: { ahead: number; leadOverPage: number } | undefined

export function noteServiceTime(ms: number): void {
  const ahead = Date.now() - ms
  told = { ahead: ahead > 0 && ahead < LONGEST_WAY_MS ? 0 : ahead, leadOverPage: leadOverPage() }
}

/** Unix milliseconds. */
export function serviceTime(): number {
  if (told && Math.abs(leadOverPage() - told.leadOverPage) > JUMP_MS) told = undefined
  return Date.now() - (told?.ahead ?? 0)
}

/** Unix seconds. */
export const serviceNow = (): number => Math.floor(serviceTime() / 1000)
