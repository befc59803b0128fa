// Whatever a clock or an event starts on every device would reach the service in one second. Here each device gets a moment
// of its own for it. Who presses something never waits.

/** What a viewer sees follows its time within this. */
export const SEEN_WITHIN_MS = 30_000

/** In milliseconds: another number for each device and each call. */
export const spread = (withinMs: number): number => Math.random() * withinMs

/** Before what has failed is tried again: longer each time, up to a limit. `failures`: those in a row before this one. */
export function pauseBeforeRetry(failures: number, { first, longest }: Record<'first' | 'longest', number>): number {
  const pause = Math.min(first * 2 ** failures, longest)
  return pause / 2 + spread(pause / 2)
}
