import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchFeed } from './fetchFeed'

const source = { url: 'https://feeds.example/talk.xml?a=1', type: 'Podcast' }
const request = { source, proxy: 'https://proxy.example/' }
const FEED = '<rss><channel><title>Talk</title></channel></rss>'
const direct = source.url
const proxied = 'https://proxy.example/?url=https%3A%2F%2Ffeeds.example%2Ftalk.xml%3Fa%3D1'

type Answer = (signal: AbortSignal) => Response | Promise<Response>
let asked: [address: string, hasName: boolean][]

/** One answer for each request. What comes after them fails. */
function answerWith(...answers: Answer[]): void {
  vi.stubGlobal('fetch', async (address: string, { headers, signal }: RequestInit) => {
    asked.push([address, 'User-Agent' in (headers as object)])
    const answer = answers.shift()
    if (!answer) throw new TypeError('Failed to fetch')
    return answer(signal as AbortSignal)
  })
}

const refused = () => new Response('no', { status: 403 })
const feed = () => new Response(FEED)
/** Sends so many megabytes, and then nothing more. */
const sending =
  (megabytes: number): Answer =>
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
  asked = []
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a feed that refuses us is asked through the proxy, and then without our name', async () => {
  answerWith(refused, refused, feed)
  expect(await fetchFeed({ ...request, triesWithoutName: true })).toMatchObject({ title: 'Talk' })
  expect(asked).toEqual([
    [direct, true],
    [proxied, true],
    [direct, false],
  ])

  answerWith(() => new Response('<html>Moved</html>'), feed)
  expect(await fetchFeed(request)).toMatchObject({ title: 'Talk' })
})

test('the failure tells what the feed itself has answered', async () => {
  answerWith(refused)
  await expect(fetchFeed(request)).rejects.toThrow('Failed to fetch and parse feed from URL: HTTP error! status: 403')
  expect(asked).toHaveLength(2)
})

test('a feed without end comes to one', async () => {
  answerWith(sending(21), feed)
  expect(await fetchFeed(request)).toMatchObject({ title: 'Talk' })

  vi.useFakeTimers()
  answerWith(sending(1), feed)
  const loading = fetchFeed(request)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(asked.slice(2)).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect(await loading).toMatchObject({ title: 'Talk' })
})

test('nothing is asked for a page that has closed', async () => {
  const page = new AbortController()
  let asking: AbortSignal | undefined
  answerWith(signal => {
    asking = signal
    return sending(1)(signal)
  }, feed)
  const loading = fetchFeed({ ...request, triesWithoutName: true }, page.signal)
  page.abort()
  await expect(loading).rejects.toThrow()
  expect([asking?.aborted, asked.length]).toEqual([true, 1])
})
