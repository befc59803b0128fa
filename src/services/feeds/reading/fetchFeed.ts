// Fetches a feed from its own server, or through the operator's proxy if that fails.
import { withStallTimeout } from '../../content/fetchJson'
import { readBody } from '../../content/readBody'
import type { FeedSource, ParsedFeed } from '../feed'
import { readFeed } from './readFeed'

const MAX_BYTES = 20_000_000

const PLAIN_HEADERS = { Accept: '*/*' }
const HEADERS = { ...PLAIN_HEADERS, 'User-Agent': 'curl/8.2.1' }

const checkSize = (size: number) => {
  if (size > MAX_BYTES) throw new Error('The feed is too large')
}

export type FeedRequest = {
  source: FeedSource
  /** URL of the operator's proxy, which expects the feed's URL as a parameter. */
  proxy: string
  /** Allows retries without the `User-Agent` header, whose value some servers refuse. */
  retriesWithoutUserAgent?: boolean
}

const requestFeed = (address: string, headers: HeadersInit, source: FeedSource, pageSignal?: AbortSignal) =>
  withStallTimeout(async signal => {
    if (signal.aborted) throw new Error('Loading the feed was cancelled')
    const response = await fetch(address, { headers, cache: 'no-cache', signal })
    if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`)
    const bytes = await readBody(response, checkSize)
    return readFeed({ bytes, contentType: response.headers.get('Content-Type') ?? '', source })
  }, pageSignal)

async function parseFeedURL(
  headers: HeadersInit,
  { source, proxy }: FeedRequest,
  pageSignal?: AbortSignal,
): Promise<ParsedFeed> {
  try {
    return await requestFeed(source.url, headers, source, pageSignal)
  } catch (direct) {
    return requestFeed(`${proxy}?url=${encodeURIComponent(source.url)}`, headers, source, pageSignal).catch(() => {
      throw new Error(`Failed to fetch and parse feed from URL: ${direct instanceof Error ? direct.message : direct}`)
    })
  }
}

export async function fetchFeed(request: FeedRequest, pageSignal?: AbortSignal): Promise<ParsedFeed> {
  try {
    return await parseFeedURL(HEADERS, request, pageSignal)
  } catch (error) {
    if (!request.retriesWithoutUserAgent || pageSignal?.aborted) throw error
    return parseFeedURL(PLAIN_HEADERS, request, pageSignal)
  }
}
