import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchJsonClassified, withTimeLimit } from './fetchJson'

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
  [[404, 403], { kind: 'error' }],
  [[NO_JSON, NO_JSON], { kind: 'error' }],
])('answers %o mean %o', async (answers, expected) => {
  const fetched = answerWith(answers)
  const result = fetchJsonClassified('/file.json')
  await vi.advanceTimersByTimeAsync(250)
  expect(await result).toEqual(expected)
  expect(vi.getTimerCount()).toBe(0)
  expect(fetched).toHaveBeenCalledTimes(answers.length)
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
  const cancelled = withTimeLimit(
    signal => fetchJsonClassified('/file.json', { retries: 0, init: { signal } }),
    caller.signal,
  )
  await vi.advanceTimersByTimeAsync(1_000)
  caller.abort()
  expect(await cancelled).toEqual({ kind: 'error' })
})
