// Maps HTTP statuses to their meaning. Every request uses this table, whichever server has responded.

/**
 * - `outage`: the server is down, overloaded or didn't respond. Playback and pages that need the response retry with
 *   backoff. Viewers stay signed in, and nothing counts as deleted.
 * - `refused`: the server has rejected the request. The viewer sees the reason, and what can be done about it.
 * - `gone`: there is nothing at the address. It is looked up once more, because it may have changed.
 */
export type ResponseMeaning = 'ok' | 'outage' | 'refused' | 'gone'

const GONE_STATUSES = [404, 410]
/** A request timeout and too many requests. A retry may succeed later. */
const RETRYABLE_STATUSES = [408, 429]

/** `status`: 0 without a response. */
export function meaningOfStatus(status: number): ResponseMeaning {
  if (status >= 200 && status < 300) return 'ok'
  if (GONE_STATUSES.includes(status)) return 'gone'
  return status >= 400 && status < 500 && !RETRYABLE_STATUSES.includes(status) ? 'refused' : 'outage'
}
