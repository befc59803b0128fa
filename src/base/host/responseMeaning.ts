// Maps HTTP statuses to their meaning, and recognises HTML pages that were sent in the place of something else.

/**
 * - `outage`: the server is down, overloaded or didn't respond. A retry may succeed.
 * - `refused`: the server has rejected the request.
 * - `gone`: there is nothing at the address.
 */
export type ResponseMeaning = 'ok' | 'outage' | 'refused' | 'gone'

const GONE_STATUSES = [404, 410]
/** A request timeout, and too many requests. */
const RETRYABLE_STATUSES = [408, 429]

/** `status`: 0 without a response. */
export function meaningOfStatus(status: number): ResponseMeaning {
  if (status >= 200 && status < 300) return 'ok'
  if (GONE_STATUSES.includes(status)) return 'gone'
  return status >= 400 && status < 500 && !RETRYABLE_STATUSES.includes(status) ? 'refused' : 'outage'
}

/** Replaces the status of a response that is an HTML page instead of the requested file. */
export const BAD_GATEWAY = 502

/** Checks the body instead of the `Content-Type`, because some services label plain text as HTML. */
export const isHtmlPage = (body: string): boolean =>
  /^\s*(<(\?xml|!--)[^>]*>\s*)*<(!doctype html|html|head|body|title|meta|script)\b/i.test(body)

/** In bytes. */
const CHECKED_LENGTH = 500

/** Whether the content of a file, or its beginning, is an HTML page. */
export const isHtmlFile = (content: Uint8Array): boolean =>
  isHtmlPage(String.fromCharCode(...content.subarray(0, CHECKED_LENGTH)))

/** In the place of a media file, a response labelled as HTML counts as a failure, even if its status is 200. */
export const statusOfFile = ({ ok, status, headers }: Response): number =>
  ok && headers.get('Content-Type')?.includes('html') ? BAD_GATEWAY : status
