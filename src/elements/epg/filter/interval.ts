// The interval of hours to which a profile's filter limits today's programmes.

const HOURS_IN_DAY = 24
export const INTERVAL_LENGTHS = [1, 2, 3, 4]

/** The hours at which the interval starts and ends, as the profile stores them. [-1] means that none is chosen. */
export type Interval = readonly number[]
export const NO_INTERVAL: Interval = [-1]

export const isIntervalSet = (interval: Interval) => interval.length >= 2 && !interval.includes(-1)

/** In hours: 1 without an end, and -1 if the hours aren't numbers. */
export function intervalLength([start, end]: Interval): number {
  if (start === undefined || end === undefined) return 1
  return Number.isFinite(end - start) ? end - start : -1
}

/** Keeps the start of the interval, unless the new end would be after midnight. */
export function applyIntervalChange(interval: Interval, length: number): Interval {
  if (!isIntervalSet(interval) || intervalLength(interval) === length) return interval
  const end = Math.min((interval[0] as number) + length, HOURS_IN_DAY)
  return [end - length, end]
}

export const intervalsOfLength = (length: number): Interval[] =>
  Array.from({ length: length > 0 ? HOURS_IN_DAY + 1 - length : 0 }, (_, start) => [start, start + length])
