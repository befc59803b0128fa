import type { RailDescriptor } from '../../schemas/descriptor/rail'

/** Whether an element's window is open. Unix seconds; one that starts at 0 always is. */
export function isScheduled(scheduler: RailDescriptor['scheduler'], now: number): boolean {
  const { start = 0, end = 0 } = scheduler ?? {}
  return Number(start) === 0 || (Number(start) <= now && now <= Number(end))
}
