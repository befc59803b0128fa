import type { RailDescriptor } from '../../schemas/descriptor/rail'

/** `now` is in unix seconds. With a start of 0, the schedule is active at any time. */
export function isScheduleActive(scheduler: RailDescriptor['scheduler'], now: number): boolean {
  const { start = 0, end = 0 } = scheduler ?? {}
  return Number(start) === 0 || (Number(start) <= now && now <= Number(end))
}

export type AdDates = { ut_start?: unknown; ut_end?: unknown }

/** `now` is in unix seconds. */
export function isAdActive({ ut_start, ut_end }: AdDates, now: number): boolean {
  const [start, end] = [Number(ut_start) || 0, Number(ut_end) || 0]
  return start <= now && (end === 0 || now <= end)
}
