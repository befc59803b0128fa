// Maps HTTP statuses to their meaning, and recognises HTML pages that were sent in the place of something else.

/**
 * - `outage`: the server is down, overloaded or didn't respond. Playback and pages that need the response retry with
 *   backoff. Viewers stay signed in, and nothing counts as deleted.
 * - `refused`: the server has rejected the request.
 * - `gone`: there is nothing at the address. Players load the title's details again, because its stream may have moved.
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

/** The status that counts instead of its own if a response is an HTML page in the place of something else. */
export const BAD_GATEWAY = 502

/**
 * Whether a body is an HTML page. Gateways and captive portals respond with one in a server's place, with any status.
 * The `Content-Type` doesn't identify it, because many services label the plain text of a refusal as HTML.
 */
export const isHtmlPage = (body: string): boolean =>
  /^\s*(<(\?xml|!--)[^>]*>\s*)*<(!doctype html|html|head|body|title|meta|script)\b/i.test(body)

/** In bytes. An HTML page is recognised by its first tag. */
const CHECKED_LENGTH = 500

/** Whether the content of a file, or its beginning, is an HTML page. */
export const isHtmlFile = (content: Uint8Array): boolean =>
  isHtmlPage(String.fromCharCode(...content.subarray(0, CHECKED_LENGTH)))

/** The status of the response for a media file. An HTML page isn't the file, even if its status is 200. */
export const statusOfFile = ({ ok, status, headers }: Response): number =>
  ok && headers.get('Content-Type')?.includes('html') ? BAD_GATEWAY : status
