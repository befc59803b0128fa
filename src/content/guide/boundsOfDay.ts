// The guide's day: from one local midnight to the next, as the operator's files have it. When the clocks change it is
// shorter or longer.

/** That hour of the day in which `time` lies, given in milliseconds: unix seconds. The day ends at 24. */
export const timeAtHour = (time: number, hour: number): number => new Date(time).setHours(hour, 0, 0, 0) / 1000

/** The day in which `time` lies, given in milliseconds: unix seconds. */
export const boundsOfDay = (time: number) => ({ from: timeAtHour(time, 0), to: timeAtHour(time, 24) })
