// Which clock answers which question:
//
// - What time is it? `serviceTimeMs` (in serviceClock.ts), or `deviceTimeMs` for dates by the device's own clock.
// - How long ago was an event? `elapsedTimeMs`, which includes the time that the device slept.
// - How long has something been running? `awakeTimeMs`, which leaves that time out where `performance.now()` does.
//
// Values of the last two may only be compared within one page load, so they must not be stored.

/** A larger drift between `Date.now()` and `performance.now()` counts as sleep. */
const JUMP_MS = 1000

const clockDifference = () => Date.now() - performance.now()

let lastDifference = clockDifference()
let elapsedBeforePage = lastDifference

export const awakeTimeMs = (): number => performance.now()

/**
 * The time that has passed, including sleep. A change of the device's clock counts as elapsed time too: a parental
 * unlock that ends too early is better than one that lasts too long.
 */
export function elapsedTimeMs(): number {
  const difference = clockDifference()
  const jump = Math.abs(difference - lastDifference)
  if (jump > JUMP_MS) {
    elapsedBeforePage += jump
    lastDifference = difference
  }
  return Math.round(elapsedBeforePage + performance.now())
}

/** The time by the device's own clock, which may be wrong by years. */
export const deviceTimeMs = (): number => Date.now()
