import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readJsonInSlices } from './catalogue/loading/parseJsonInSlices'
import { fetchJsonClassified, getStorageErrorKey, withStallTimeout } from './fetchJson'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const NO_RESPONSE = 0
const INVALID_JSON = -1

function respondWith(responses: number[]) {
  const remaining = [...responses]
  const fetched = vi.fn(async () => {
    const next = remaining.shift()
    if (next === NO_RESPONSE) throw new TypeError('Failed to fetch')
    if (next === INVALID_JSON) return new Response('<html>')
    return Response.json({ a: 1 }, { status: next })
  })
  vi.stubGlobal('fetch', fetched)
  return fetched
}

test.each([
  [[200], { kind: 'ok', json: { a: 1 } }],
  [[500, 200], { kind: 'ok', json: { a: 1 } }],
  [[NO_RESPONSE, 200], { kind: 'ok', json: { a: 1 } }],
  [[404, 404], { kind: 'miss' }],
  [[500, 410], { kind: 'miss' }],
  [[410, NO_RESPONSE], { kind: 'error' }],
  [[404, 403], { kind: 'error', isRefused: true }],
  [[404, 401], { kind: 'error', isRefused: true }],
  [[404, 429], { kind: 'error', isOutage: true }],
  [[INVALID_JSON, INVALID_JSON], { kind: 'error', isOutage: true }],
])('the responses %o give %o', async (responses, expected) => {
  const fetched = respondWith(responses)
  const result = fetchJsonClassified('/file.json')
  await vi.advanceTimersByTimeAsync(250)
  expect(await result).toEqual(expected)
  expect(vi.getTimerCount()).toBe(0)
  expect(fetched).toHaveBeenCalledTimes(responses.length)
  // Without `no-cache`, the browser may return a cached copy that is weeks old.
  expect(fetched).toHaveBeenCalledWith('/file.json', expect.objectContaining({ cache: 'no-cache' }))
})

test.each([
  [503, 'error_outage'],
  [403, 'error_outage'],
  [NO_RESPONSE, 'error_network'],
])('after the response %i the error text is %s', async (response, text) => {
  respondWith([response, 404])
  for (const file of ['one', 'missing']) await fetchJsonClassified(`/${file}.json`, { retries: 0 })
  expect(getStorageErrorKey()).toBe(text)
})

test('the timeouts of a large file and of the requests that wait for it restart while data arrives', async () => {
  let arriving!: ReadableStreamDefaultController<Uint8Array>
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({
      start(controller) {
        arriving = controller
        signal?.addEventListener('abort', () => controller.error(signal.reason))
      },
    })
    return new Response(body)
  })
  const load = () => fetchJsonClassified('/file.json', { retries: 0, read: file => readJsonInSlices(file, () => 1) })
  const send = async (text: string) => {
    arriving.enqueue(new TextEncoder().encode(text))
    await vi.advanceTimersByTimeAsync(10_000)
  }

  const waitingLoad = load()
  await vi.advanceTimersByTimeAsync(0)
  const waitingBody = arriving
  const largeLoad = load()
  await vi.advanceTimersByTimeAsync(0)
  for (const chunk of ['[1', ',2', ',3', ',4', ']']) await send(chunk)
  arriving.close()
  await vi.advanceTimersByTimeAsync(100)
  expect(await largeLoad).toEqual({ kind: 'ok', json: [1, 2, 3, 4] })
  waitingBody.enqueue(new TextEncoder().encode('[5]'))
  waitingBody.close()
  await vi.advanceTimersByTimeAsync(100)
  expect(await waitingLoad).toEqual({ kind: 'ok', json: [5] })

  const stuck = load()
  await vi.advanceTimersByTimeAsync(0)
  await send('[1')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await stuck).toEqual({ kind: 'error' })
})

test('a file whose body never ends is aborted after 30 seconds, or when the caller cancels', async () => {
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => ({
    ok: true,
    json: () => new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  }))
  const ended = vi.fn()
  void fetchJsonClassified('/file.json', { retries: 0 }).then(ended)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(ended).toHaveBeenCalledWith({ kind: 'error' })

  const caller = new AbortController()
  const cancelled = withStallTimeout(
    signal => fetchJsonClassified('/file.json', { retries: 0, init: { signal } }),
    caller.signal,
  )
  await vi.advanceTimersByTimeAsync(1_000)
  caller.abort()
  expect(await cancelled).toEqual({ kind: 'error' })
})
