// Divides a day into the grid's pages of two hours. On a day when the clocks change, the last page may be shorter.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { boundsOfDay } from '../../../services/content/guide/boundsOfDay'

const TIME_BLOCK_SECONDS = 7200
const SLOT_SECONDS = 1800

/** Times are unix seconds. */
export type PageConfig = { pageIndex: number; startTimestamp: number; endTimestamp: number }

/** `day` is any time of the day, in milliseconds. An index out of range returns the first or last page. */
export function pageOf(day: number, index: number): PageConfig {
  const { from, to } = boundsOfDay(day)
  const pageIndex = Math.min(Math.max(index, 0), pageCountOf(day) - 1)
  const startTimestamp = from + pageIndex * TIME_BLOCK_SECONDS
  return { pageIndex, startTimestamp, endTimestamp: Math.min(startTimestamp + TIME_BLOCK_SECONDS, to) }
}

export function pageCountOf(day: number): number {
  const { from, to } = boundsOfDay(day)
  return Math.ceil((to - from) / TIME_BLOCK_SECONDS)
}

/** The grid opens at the current time for today, and at midnight for any other day. */
export function initialPageIndex(day: number, now = serviceTimeMs()): number {
  const { from, to } = boundsOfDay(day)
  const time = now / 1000
  return from <= time && time < to ? Math.floor((time - from) / TIME_BLOCK_SECONDS) : 0
}

/** Where a time lies on the page: 0 at its start, 1 at its end. */
export const fractionOf = (time: number, { startTimestamp, endTimestamp }: PageConfig) =>
  (time - startTimestamp) / (endTimestamp - startTimestamp)

export const timeSlots = ({ startTimestamp, endTimestamp }: PageConfig): string[] =>
  Array.from({ length: (endTimestamp - startTimestamp) / SLOT_SECONDS }, (_, slot) =>
    clockText(startTimestamp + slot * SLOT_SECONDS, 'military'),
  )

export type TimeFormat = 'military' | 'regular'

export const timeString = (start: number, end: number, format: TimeFormat): string =>
  `${clockText(start, format)} - ${clockText(end, format)}`

const twoDigits = (number: number) => String(number).padStart(2, '0')

function clockText(time: number, format: TimeFormat): string {
  const date = new Date(time * 1000)
  const [hours, minutes] = [date.getHours(), twoDigits(date.getMinutes())]
  if (format === 'military') return `${twoDigits(hours)}:${minutes}`
  const half = hours < 12 ? 'a.m' : 'p.m'
  return hours % 12 === 0 ? `12:${minutes} ${half}` : `${hours % 12}:${minutes} ${half}.`
}
