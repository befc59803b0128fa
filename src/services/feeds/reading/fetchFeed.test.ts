import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchFeed } from './fetchFeed'

const source = { url: 'https://feeds.example/talk.xml?a=1', type: 'Podcast' }
const request = { source, proxy: 'https://proxy.example/' }
const FEED = '<rss><channel><title>Talk</title></channel></rss>'
const direct = source.url
const proxied = 'https://proxy.example/?url=https%3A%2F%2Ffeeds.example%2Ftalk.xml%3Fa%3D1'

type Respond = (signal: AbortSignal) => Response | Promise<Response>
let requests: [address: string, hasUserAgent: boolean][]

/** Requests get these responses in order, and fail after the last one. */
function respondWith(...responses: Respond[]): void {
  vi.stubGlobal('fetch', async (address: string, { headers, signal }: RequestInit) => {
    requests.push([address, 'User-Agent' in (headers as object)])
    const respond = responses.shift()
    if (!respond) throw new TypeError('Failed to fetch')
    return respond(signal as AbortSignal)
  })
}

const refused = () => new Response('no', { status: 403 })
const feed = () => new Response(FEED)
/** A response that stalls after this many megabytes. */
const sending =
  (megabytes: number): Respond =>
  signal => {
    const body = new ReadableStream({
      start(stream) {
        for (let sent = 0; sent < megabytes; sent++) stream.enqueue(new Uint8Array(1_000_000))
        signal.addEventListener('abort', () => stream.error(signal.reason))
      },
    })
    return new Response(body)
  }

beforeEach(() => {
  requests = []
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a refused feed is requested through the proxy, and then without a user agent', async () => {
  respondWith(refused, refused, feed)
  expect(await fetchFeed({ ...request, retriesWithoutUserAgent: true })).toMatchObject({ title: 'Talk' })
  expect(requests).toEqual([
    [direct, true],
    [proxied, true],
    [direct, false],
  ])

  respondWith(() => new Response('<html>Moved</html>'), feed)
  expect(await fetchFeed(request)).toMatchObject({ title: 'Talk' })
})

test("the error contains the response of the feed's own server", async () => {
  respondWith(refused)
  await expect(fetchFeed(request)).rejects.toThrow('Failed to fetch and parse feed from URL: HTTP error! status: 403')
  expect(requests).toHaveLength(2)
})

test('a response that is too large or stalls is aborted, and the proxy is tried', async () => {
  respondWith(sending(21), feed)
  expect(await fetchFeed(request)).toMatchObject({ title: 'Talk' })

  vi.useFakeTimers()
  respondWith(sending(1), feed)
  const loading = fetchFeed(request)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(requests.slice(2)).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect(await loading).toMatchObject({ title: 'Talk' })
})

test('no further request is sent for a page that has closed', async () => {
  const page = new AbortController()
  let requestSignal: AbortSignal | undefined
  respondWith(signal => {
    requestSignal = signal
    return sending(1)(signal)
  }, feed)
  const loading = fetchFeed({ ...request, retriesWithoutUserAgent: true }, page.signal)
  page.abort()
  await expect(loading).rejects.toThrow()
  expect([requestSignal?.aborted, requests.length]).toEqual([true, 1])
})
