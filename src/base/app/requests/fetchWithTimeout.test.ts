import { afterEach, expect, test, vi } from 'vitest'
import { FetchTimeoutError, fetchWithTimeout } from './fetchWithTimeout'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('a request times out, with or without `AbortController`', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', (_: string, options?: RequestInit) => {
    return new Promise((_, reject) => {
      options?.signal?.addEventListener('abort', () => reject(options.signal?.reason))
    })
  })
  const cancelled = expect(fetchWithTimeout('/slow', {}, 2000)).rejects.toThrow(/abort/i)
  await vi.advanceTimersByTimeAsync(2000)
  await cancelled

  vi.stubGlobal('AbortController', undefined)
  const dropped = expect(fetchWithTimeout('/slow')).rejects.toEqual(new FetchTimeoutError(15_000))
  await vi.advanceTimersByTimeAsync(15_000)
  await dropped
})

test('a response with an error status resolves, and leaves no timer', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', async () => new Response('', { status: 500 }))
  expect((await fetchWithTimeout('/broken')).status).toBe(500)
  expect(vi.getTimerCount()).toBe(0)
})

test('the timeout also covers a response whose body stops halfway', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream({
      start(stream) {
        stream.enqueue(new TextEncoder().encode('{"half'))
        signal?.addEventListener('abort', () => stream.error(signal.reason))
      },
    })
    return new Response(body)
  })
  const ended = expect(fetchWithTimeout('/half', {}, 2000)).rejects.toThrow(/abort/i)
  await vi.advanceTimersByTimeAsync(2000)
  await ended
})
