// The days that a guide offers, in the time zone of the device.
import dayjs from 'dayjs'
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { boundsOfDay } from '../content/guide/boundsOfDay'

const DAYS_AHEAD = 2

/** `date` is the day's local midnight, as ISO text. */
export type GuideDay = { date: string }

/** Takes and returns milliseconds. */
export const getStartOfTheDayTimestamp = (time: number): number => boundsOfDay(time).from * 1000

/** The days of the retention period, of which today is the last, and the days ahead. */
export function generateDateRange(retention = 1, now = serviceTimeMs()): GuideDay[] {
  const retainedDays = Math.max(retention, 1)
  return Array.from({ length: retainedDays + DAYS_AHEAD }, (_, index) => {
    const day = dayjs(now).add(index + 1 - retainedDays, 'day')
    return { date: new Date(getStartOfTheDayTimestamp(day.valueOf())).toISOString() }
  })
}

/** The number of calendar days from today, even if the clocks change in between. */
export const calculateDayOffset = (date: number, now = serviceTimeMs()): number =>
  Math.round((getStartOfTheDayTimestamp(date) - getStartOfTheDayTimestamp(now)) / 86_400_000)
