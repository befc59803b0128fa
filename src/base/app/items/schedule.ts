import type { RailDescriptor } from '../../schemas/descriptor/rail'

/** Whether an element's schedule includes the time `now`, in unix seconds. A start of 0 means always. */
export function isScheduleActive(scheduler: RailDescriptor['scheduler'], now: number): boolean {
  const { start = 0, end = 0 } = scheduler ?? {}
  return Number(start) === 0 || (Number(start) <= now && now <= Number(end))
}

export type AdDates = { ut_start?: unknown; ut_end?: unknown }

/** Whether an advertisement is valid at `now`, in unix seconds. Each of the two dates may be missing. */
export function isAdActive({ ut_start, ut_end }: AdDates, now: number): boolean {
  const [start, end] = [Number(ut_start) || 0, Number(ut_end) || 0]
  return start <= now && (end === 0 || now <= end)
}
