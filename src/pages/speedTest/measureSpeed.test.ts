import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { measureSpeed } from './measureSpeed'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const answer = (fetch: (address: string, options: { signal: AbortSignal }) => Promise<Response>) => {
  const asked = vi.fn(fetch)
  vi.stubGlobal('fetch', asked)
  return asked
}

test('the speed is that of all downloads in the time', async () => {
  // 10 KB every 20 ms are 4 Mbps; each file ends after 100 KB.
  const asked = answer(async (_, { signal }) => {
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
  const speed = measureSpeed('file', 1000)
  await vi.advanceTimersByTimeAsync(1100)
  expect(await speed).toBeCloseTo(4, 0)
  expect(asked.mock.calls.length).toBeGreaterThan(1)
})

test.each([
  ['a missing file', new Response('x', { status: 404 })],
  ['an empty file', new Response('')],
  ['a file that is there at once', new Response('x'.repeat(2000))],
])('%s has no speed', async (_, response) => {
  answer(async () => response)
  await expect(measureSpeed('file', 5000)).rejects.toThrow()
})

test('without an answer the measuring ends in time', async () => {
  answer((_, { signal }) => new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason))))
  const speed = expect(measureSpeed('file', 100)).rejects.toThrow('No answer in time')
  await vi.advanceTimersByTimeAsync(100)
  await speed
})
