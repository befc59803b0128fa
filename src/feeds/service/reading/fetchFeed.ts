// Gets a feed from its own server, or else through the operator's proxy.
import { withStallTimeout } from '../../../content/fetchJson'
import { readBody } from '../../../content/readBody'
import type { FeedSource, ParsedFeed } from '../feed'
import { readFeed } from './readFeed'

const LARGEST_BYTES = 20_000_000

const PLAIN_HEADERS = { Accept: '*/*' }
const HEADERS = { ...PLAIN_HEADERS, 'User-Agent': 'curl/8.2.1' }

const refuseLarge = (size: number) => {
  if (size > LARGEST_BYTES) throw new Error('The feed is too large')
}

export type FeedRequest = {
  source: FeedSource
  /** The operator's, which takes the address of the feed behind it. */
  proxy: string
  /** Some servers refuse the name that we give ourselves. */
  triesWithoutName?: boolean
}

const requestFeed = (address: string, headers: HeadersInit, source: FeedSource, closing?: AbortSignal) =>
  withStallTimeout(async signal => {
    if (signal.aborted) throw new Error('Nobody waits for the feed any more')
    const response = await fetch(address, { headers, cache: 'no-cache', signal })
    if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`)
    const bytes = await readBody(response, refuseLarge)
    return readFeed({ bytes, contentType: response.headers.get('Content-Type') ?? '', source })
  }, closing)

async function parseFeedURL(
  headers: HeadersInit,
  { source, proxy }: FeedRequest,
  closing?: AbortSignal,
): Promise<ParsedFeed> {
  try {
    return await requestFeed(source.url, headers, source, closing)
  } catch (direct) {
    return requestFeed(`${proxy}?url=${encodeURIComponent(source.url)}`, headers, source, closing).catch(() => {
      throw new Error(`Failed to fetch and parse feed from URL: ${direct instanceof Error ? direct.message : direct}`)
    })
  }
}

/** `closing`: nobody waits for the feed any more. */
export async function fetchFeed(request: FeedRequest, closing?: AbortSignal): Promise<ParsedFeed> {
  try {
    return await parseFeedURL(HEADERS, request, closing)
  } catch (error) {
    if (!request.triesWithoutName || closing?.aborted) throw error
    return parseFeedURL(PLAIN_HEADERS, request, closing)
  }
}
