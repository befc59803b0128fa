// The days that a guide offers, on the device's own calendar.
import dayjs from 'dayjs'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { boundsOfDay } from '../../content/guide/boundsOfDay'

const DAYS_AHEAD = 2

/** `date` is the day's local midnight, as ISO text. */
export type GuideDay = { date: string }

/** Both in milliseconds. */
export const getStartOfTheDayTimestamp = (time: number): number => boundsOfDay(time).from * 1000

/** The days that are kept, today being always the last of them, and those ahead. */
export function generateDateRange(retention = 1, now = serviceTimeMs()): GuideDay[] {
  const kept = Math.max(retention, 1)
  return Array.from({ length: kept + DAYS_AHEAD }, (_, index) => {
    const day = dayjs(now).add(index + 1 - kept, 'day')
    return { date: new Date(getStartOfTheDayTimestamp(day.valueOf())).toISOString() }
  })
}

/** Calendar days from the present day. A day on which the clocks change counts as one. */
export const calculateDayOffset = (date: number, now = serviceTimeMs()): number =>
  Math.round((getStartOfTheDayTimestamp(date) - getStartOfTheDayTimestamp(now)) / 86_400_000)
