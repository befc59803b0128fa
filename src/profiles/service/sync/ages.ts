// How long ago something was done on this device. The clock of a television may be set anew at any moment, often by years,
// so only what was done before the page was opened is dated by it, once. From then on the page's own clock counts.
const begins = new Map<number, number>()

/** A television that hasn't heard the time yet is years behind. What it has done then may have been a moment ago. */
const NO_EARLIER_TIME_IS_TRUE = Date.UTC(2026, 0)

/** In milliseconds. `time`, by the device's clock, also names what was done: it is never the same for two things. */
export function ageOf(time: number): number {
  const now = performance.now()
  const told = time < NO_EARLIER_TIME_IS_TRUE ? 0 : Date.now() - time
  const begin = begins.get(time) ?? now - Math.max(0, told)
  begins.set(time, begin)
  return now - begin
}
