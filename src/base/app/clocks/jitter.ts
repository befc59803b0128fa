// Random delays (jitter) that spread the requests of many devices.

export const VISIBLE_CONTENT_JITTER_MS = 30_000

/** A random delay from 0 to `withinMs`. */
export const jitter = (withinMs: number): number => Math.random() * withinMs

/** A random delay from half of `ms` to `ms`. */
export const withJitter = (ms: number): number => ms / 2 + jitter(ms / 2)

type BackoffOptions = { first?: number; growth?: number; longest?: number }

/** `failures` is 0 for the first delay. */
export const backoffDelay = (
  failures: number,
  { first = 3000, growth = 2, longest = 60_000 }: BackoffOptions = {},
): number => withJitter(Math.min(first * growth ** failures, longest))
