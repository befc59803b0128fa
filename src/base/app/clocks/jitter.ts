// Random delays (jitter) for requests that a clock or an event triggers on all devices: without them, the service would
// receive all of these in the same second.

/** The longest random delay for requests of visible content, such as the current programme. */
export const VISIBLE_CONTENT_JITTER_MS = 30_000

/** A random delay from 0 to `withinMs`. */
export const jitter = (withinMs: number): number => Math.random() * withinMs

/** A random delay from half of `ms` to `ms`: devices that lost the service together don't retry together. */
export const withJitter = (ms: number): number => ms / 2 + jitter(ms / 2)

type BackoffOptions = { first?: number; growth?: number; longest?: number }

/** Exponential backoff with jitter. `failures`: 0 after the first failure in a row, 1 after the second. */
export const backoffDelay = (
  failures: number,
  { first = 3000, growth = 2, longest = 60_000 }: BackoffOptions = {},
): number => withJitter(Math.min(first * growth ** failures, longest))
