import { backoffDelay } from '../../../base/app/clocks/jitter'

const MAX_RETRIES = 4
const DELAYS_MS = { first: 8000, growth: 4, longest: 300_000 }

/** In milliseconds, because browsers don't retry failed images. Undefined once an image counts as missing. */
export const retryDelay = (earlierRetries: number): number | undefined =>
  earlierRetries < MAX_RETRIES ? backoffDelay(earlierRetries, DELAYS_MS) : undefined
