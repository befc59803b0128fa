// Which clock answers which question:
//
// - What time is it? `serviceTimeMs` (in serviceClock.ts), or `deviceTimeMs` for dates by the device's own clock.
// - How long ago was an event? `elapsedTimeMs`, which includes the time that the device slept.
// - How long has something been running? `awakeTimeMs`, which leaves that time out where `performance.now()` does.
//
// Values of the last two can't be compared with those from before a reload.

/** A larger drift between `Date.now()` and `performance.now()` counts as sleep. */
const JUMP_MS = 1000

const clockDifference = () => Date.now() - performance.now()

let lastDifference = clockDifference()
let elapsedBeforePage = lastDifference

export const awakeTimeMs = (): number => performance.now()

/** A change of the device's clock counts as elapsed time too, so that it can't extend a parental unlock. */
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
