// The guide's day, from one local midnight to the next. It may be shorter or longer when the clocks change.

/**
 * The unix seconds at which an hour begins on the day of `time`, which is in milliseconds. Hour 24 is the end of that
 * day.
 */
export const timeAtHour = (time: number, hour: number): number => new Date(time).setHours(hour, 0, 0, 0) / 1000

/** The start and end of the day of `time` in unix seconds. `time` is in milliseconds. */
export const boundsOfDay = (time: number) => ({ from: timeAtHour(time, 0), to: timeAtHour(time, 24) })
