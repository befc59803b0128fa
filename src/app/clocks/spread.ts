// Whatever a clock or an event starts on every device would reach the service in one second. Here each device gets a moment
// of its own for it. Who presses something never waits.

/** What a viewer sees follows its time within this. */
export const SEEN_WITHIN_MS = 30_000

/** In milliseconds: another number for each device and each call. */
export const spread = (withinMs: number): number => Math.random() * withinMs

/** Half of it or more: what has broken off on all devices at once isn't asked for at once again. */
export const atMost = (ms: number): number => ms / 2 + spread(ms / 2)

type Pauses = { first?: number; growth?: number; longest?: number }

/** Before what has failed is tried again: longer each time, up to a limit. `failures`: those in a row before this one. */
export const pauseBeforeRetry = (
  failures: number,
  { first = 3000, growth = 2, longest = 60_000 }: Pauses = {},
): number => atMost(Math.min(first * growth ** failures, longest))
