import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { measureConnectionSpeed } from './measureConnectionSpeed'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const stubFetch = (fetch: (address: string, options: { signal: AbortSignal }) => Promise<Response>) => {
  const fetchMock = vi.fn(fetch)
  vi.stubGlobal('fetch', fetchMock)
  return fetchMock
}

test('the speed is the average of all downloads within the time limit', async () => {
  // 10 KB every 20 ms are 4 Mbps; each file ends after 100 KB.
  const fetchMock = stubFetch(async (_, { signal }) => {
    let left = 10
    const body = new ReadableStream({
      async pull(file) {
        if (left-- === 0) return file.close()
        await new Promise(resolve => setTimeout(resolve, 20))
        if (signal.aborted) file.error(signal.reason)
        else file.enqueue(new Uint8Array(10_000))
      },
    })
    return new Response(body)
  })
  const speed = measureConnectionSpeed('file', 1000)
  await vi.advanceTimersByTimeAsync(1100)
  expect(await speed).toBeCloseTo(4, 0)
  expect(fetchMock.mock.calls.length).toBeGreaterThan(1)
})

test.each([
  ['a missing file', new Response('x', { status: 404 })],
  ['an empty file', new Response('')],
  ['a file that is too small', new Response('x'.repeat(2000))],
])('a measurement with %s rejects', async (_, response) => {
  stubFetch(async () => response)
  await expect(measureConnectionSpeed('file', 5000)).rejects.toThrow()
})

test('a measurement without a response rejects after the time limit', async () => {
  stubFetch(
    (_, { signal }) => new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason))),
  )
  const speed = expect(measureConnectionSpeed('file', 100)).rejects.toThrow('No response before the timeout')
  await vi.advanceTimersByTimeAsync(100)
  await speed
})
