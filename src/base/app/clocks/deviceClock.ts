// The clocks of the application, one for each question. Outside this folder, only `src/base/host` reads the device's
// own clocks: it can't import this folder, and only uses them for input events and simulated features.
//
// - What time is it? `serviceTimeMs` (in serviceClock.ts), for every date that leaves the device, is stored, or came
//   from outside.
// - How long ago was it? `elapsedTimeMs` counts the time that the device slept. For caches, unlocks and absences.
// - For how long has it been going on? `awakeTimeMs` pauses while the device sleeps, except in browsers on Windows.
//   For stalls, timeouts, watch time and animations.
//
// The last two only measure the time between two calls on the same page: their values are no dates, and are never
// stored.

/** If the device's two clocks drift apart by more, the device has slept or its clock was set. */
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
 * compared with it: the ends of licences, system notifications, the television's home screen, and the
 * time at which a page was loaded.
 */
export const deviceTimeMs = (): number => Date.now()
