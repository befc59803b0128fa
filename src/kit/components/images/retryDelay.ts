import { backoffDelay } from '../../../base/app/clocks/jitter'

/** Browsers don't retry failed images. The delays (in milliseconds) become long, because an image may not exist. */
export const retryDelay = (earlierRetries: number): number =>
  backoffDelay(earlierRetries, { first: 8000, longest: 1_800_000 })
