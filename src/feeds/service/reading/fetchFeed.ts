// Gets a feed from its own server, or else through the operator's proxy. Whatever they send, it comes to an end.
import { withTimeLimit } from '../../../content/fetchJson'
import { readBody } from '../../../content/readBody'
import type { FeedSource, ParsedFeed } from '../feed'
import { readFeed } from './readFeed'

/** For all requests together: a viewer doesn't wait for four of them. */
const LONGEST_LOADING_MS = 45_000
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

type Watched = {
  /** Nobody waits for the feed any more. */
  closing: AbortSignal
  /** From here on nothing can stop this script until the feed is read. */
  onReading?: () => void
}

const requestFeed = (address: string, headers: HeadersInit, source: FeedSource, { closing, onReading }: Watched) =>
  withTimeLimit(async signal => {
    if (signal.aborted) throw new Error('Nobody waits for the feed any more')
    const response = await fetch(address, { headers, cache: 'no-cache', signal })
    if (!response.ok) throw new Error(`HTTP error! status: ${response.status}`)
    const bytes = await readBody(response, refuseLarge)
    onReading?.()
    return readFeed({ bytes, contentType: response.headers.get('Content-Type') ?? '', source })
  }, closing)

async function parseFeedURL(
  headers: HeadersInit,
  { source, proxy }: FeedRequest,
  watched: Watched,
): Promise<ParsedFeed> {
  try {
    return await requestFeed(source.url, headers, source, watched)
  } catch (direct) {
    return requestFeed(`${proxy}?url=${encodeURIComponent(source.url)}`, headers, source, watched).catch(() => {
      throw new Error(`Failed to fetch and parse feed from URL: ${direct instanceof Error ? direct.message : direct}`)
    })
  }
}

async function tryAll(request: FeedRequest, watched: Watched): Promise<ParsedFeed> {
  try {
    return await parseFeedURL(HEADERS, request, watched)
  } catch (error) {
    if (!request.triesWithoutName || watched.closing.aborted) throw error
    return parseFeedURL(PLAIN_HEADERS, request, watched)
  }
}

export const fetchFeed = (request: FeedRequest, { closing, onReading }: Watched): Promise<ParsedFeed> =>
  withTimeLimit(loading => tryAll(request, { closing: loading, onReading }), closing, LONGEST_LOADING_MS)
