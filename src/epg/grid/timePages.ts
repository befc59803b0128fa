// The grid shows a day as twelve pages of two hours.
import { getStartOfTheDayTimestamp } from '../service/guideDays'

export const TIME_BLOCK_SECONDS = 7200
export const PAGES_PER_DAY = 12
const SLOT_SECONDS = 1800

/** Times are unix seconds. */
export type PageConfig = { pageIndex: number; startTimestamp: number; endTimestamp: number }

/** `day` is any time of the day, in milliseconds. An index beyond the day gives its first or last page. */
export function pageOf(day: number, index: number): PageConfig {
  const pageIndex = Math.min(Math.max(index, 0), PAGES_PER_DAY - 1)
  const startTimestamp = getStartOfTheDayTimestamp(day) / 1000 + pageIndex * TIME_BLOCK_SECONDS
  return { pageIndex, startTimestamp, endTimestamp: startTimestamp + TIME_BLOCK_SECONDS }
}

/** Today opens at the present time, any other day at its beginning. */
export function initialPageIndex(day: number, now = Date.now()): number {
  const midnight = getStartOfTheDayTimestamp(day)
  if (midnight !== getStartOfTheDayTimestamp(now)) return 0
  return Math.min(Math.floor((now - midnight) / 1000 / TIME_BLOCK_SECONDS), PAGES_PER_DAY - 1)
}

/** Where a time lies on the page: 0 at its start, 1 at its end. */
export const fractionOf = (time: number, page: PageConfig) => (time - page.startTimestamp) / TIME_BLOCK_SECONDS

export const timeSlots = ({ startTimestamp }: PageConfig): string[] =>
  Array.from({ length: TIME_BLOCK_SECONDS / SLOT_SECONDS }, (_, slot) =>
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
