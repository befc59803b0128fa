// Maps HTTP statuses to their meaning. Every request uses this table, whichever server has responded.

/**
 * - `outage`: the server is down, overloaded or didn't respond. What waits or plays is retried with backoff. Nobody is
 *   refused or signed out, and nothing counts as gone.
 * - `refused`: the viewer sees the reason and a way on.
 * - `gone`: the address is looked up once more, because it may have changed.
 */
export type ResponseMeaning = 'ok' | 'outage' | 'refused' | 'gone'

const GONE_STATUSES = [404, 410]
/** A timeout on the way, and too many requests: both may succeed later. */
const RETRYABLE_STATUSES = [408, 429]

/** `status`: 0 without a response. */
export function meaningOfStatus(status: number): ResponseMeaning {
  if (status >= 200 && status < 300) return 'ok'
  if (GONE_STATUSES.includes(status)) return 'gone'
  return status >= 400 && status < 500 && !RETRYABLE_STATUSES.includes(status) ? 'refused' : 'outage'
}
