// The clocks of the application, one for each question. Apart from tests, only this folder and `src/base/host`, which
// can't import it, call `Date.now()` and `performance.now()`.
//
// - What time is it? `serviceTimeMs` (in serviceClock.ts), except for the dates for which `deviceTimeMs` is meant.
// - How long ago was it? `elapsedTimeMs` counts the time that the device slept. For caches, unlocks and absences.
// - For how long has it been going on? `awakeTimeMs` pauses while the device sleeps, except in browsers on Windows.
//   For stalls, timeouts, watch time and animations.
//
// The last two only measure the time between two calls on the same page: their values are no dates, and are never
// stored.

/** A larger drift between the device's two clocks counts as sleep. */
const JUMP_MS = 1000

const clockDifference = () => Date.now() - performance.now()

let lastDifference = clockDifference()
let elapsedBeforePage = lastDifference

export const awakeTimeMs = (): number => performance.now()

/**
 * The time that has passed, including sleep. A change of the device's clock looks like sleep, so it also counts as
 * elapsed time: a cache may then be refreshed too early, but no unlock lasts too long.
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

/**
 * The time by the device's own clock, which may be wrong by years. Only for dates that come from that clock or are
 * compared with it, such as the end of a licence or the time of a system notification.
 */
export const deviceTimeMs = (): number => Date.now()
