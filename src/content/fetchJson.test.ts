import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readJsonInSlices } from './catalogue/loading/parseJsonInSlices'
import { fetchJsonClassified, getStorageErrorKey, withStallTimeout } from './fetchJson'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const NO_ANSWER = 0
const NO_JSON = -1

function answerWith(answers: number[]) {
  const left = [...answers]
  const fetched = vi.fn(async () => {
    const next = left.shift()
    if (next === NO_ANSWER) throw new TypeError('Failed to fetch')
    if (next === NO_JSON) return new Response('<html>')
    return Response.json({ a: 1 }, { status: next })
  })
  vi.stubGlobal('fetch', fetched)
  return fetched
}

test.each([
  [[200], { kind: 'ok', json: { a: 1 } }],
  [[500, 200], { kind: 'ok', json: { a: 1 } }],
  [[NO_ANSWER, 200], { kind: 'ok', json: { a: 1 } }],
  [[404, 404], { kind: 'miss' }],
  [[500, 410], { kind: 'miss' }],
  [[410, NO_ANSWER], { kind: 'error' }],
  [[404, 403], { kind: 'error', isRefused: true }],
  [[404, 429], { kind: 'error', isOutage: true }],
  [[NO_JSON, NO_JSON], { kind: 'error', isOutage: true }],
])('answers %o mean %o', async (answers, expected) => {
  const fetched = answerWith(answers)
  const result = fetchJsonClassified('/file.json')
  await vi.advanceTimersByTimeAsync(250)
  expect(await result).toEqual(expected)
  expect(vi.getTimerCount()).toBe(0)
  expect(fetched).toHaveBeenCalledTimes(answers.length)
  // Else a browser may answer with a copy that is weeks old.
  expect(fetched).toHaveBeenCalledWith('/file.json', expect.objectContaining({ cache: 'no-cache' }))
})

test.each([
  [503, 'error_outage'],
  [403, 'error_outage'],
  [NO_ANSWER, 'error_network'],
])('after the answer %i a list says %s', async (answer, text) => {
  answerWith([answer, 404])
  for (const file of ['one', 'missing']) await fetchJsonClassified(`/${file}.json`, { retries: 0 })
  expect(getStorageErrorKey()).toBe(text)
})

test('a large file may take longer, as long as it keeps arriving, and so may those that wait for it', async () => {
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

  const waiting = load()
  await vi.advanceTimersByTimeAsync(0)
  const next = arriving
  const whole = load()
  await vi.advanceTimersByTimeAsync(0)
  for (const part of ['[1', ',2', ',3', ',4', ']']) await send(part)
  arriving.close()
  await vi.advanceTimersByTimeAsync(100)
  expect(await whole).toEqual({ kind: 'ok', json: [1, 2, 3, 4] })
  next.enqueue(new TextEncoder().encode('[5]'))
  next.close()
  await vi.advanceTimersByTimeAsync(100)
  expect(await waiting).toEqual({ kind: 'ok', json: [5] })

  const stuck = load()
  await vi.advanceTimersByTimeAsync(0)
  await send('[1')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(await stuck).toEqual({ kind: 'error' })
})

test('a file that never comes to its end is given up after 30 seconds, or when the caller cancels', async () => {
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
