// The hours of today that a profile's filter looks at.

const HOURS_IN_DAY = 24
export const INTERVAL_LENGTHS = [1, 2, 3, 4]

/** The first hour and the one at which it ends, as the profile stores them. */
export type Interval = readonly number[]
export const NO_INTERVAL: Interval = [-1]

export const isIntervalSet = (interval: Interval) => interval.length >= 2 && !interval.includes(-1)

/** In hours: one while none is chosen, -1 for a stored interval that makes no sense. */
export function intervalLength([start, end]: Interval): number {
  if (start === undefined || end === undefined) return 1
  return Number.isFinite(end - start) ? end - start : -1
}

/** It grows and shrinks at its end, and at its start only when the day is over. */
export function applyIntervalChange(interval: Interval, length: number): Interval {
  if (!isIntervalSet(interval) || intervalLength(interval) === length) return interval
  const end = Math.min((interval[0] as number) + length, HOURS_IN_DAY)
  return [end - length, end]
}

export const intervalsOfLength = (length: number): Interval[] =>
  Array.from({ length: length > 0 ? HOURS_IN_DAY + 1 - length : 0 }, (_, start) => [start, start + length])
