import { expect, onTestFinished, test, vi } from 'vitest'
import { loadFeed } from './loadFeed'

const source = { url: 'https://feeds.example/harbour.xml' }

/** A worker that sends these messages and nothing else. */
const workerSending = (...messages: string[]) =>
  class {
    onmessage?: (event: { data: string }) => void
    constructor() {
      queueMicrotask(() => {
        for (const data of messages) this.onmessage?.({ data })
      })
    }
    postMessage() {}
    terminate() {}
  }

test.each([
  ['the script of the worker never loads', workerSending()],
  ['the device has terminated the worker for lack of memory', workerSending('ready')],
  ["there are no workers, and the server doesn't respond", undefined],
])('loading a feed fails after 45 seconds when %s', async (_, Worker) => {
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })
  vi.stubGlobal('Worker', Worker)
  vi.stubGlobal(
    'fetch',
    (_address: string, { signal }: RequestInit) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  )
  const onSettled = vi.fn()
  loadFeed(source, { pageSignal: new AbortController().signal, retriesWithoutUserAgent: true }).then(
    onSettled,
    onSettled,
  )
  await vi.dynamicImportSettled()
  await vi.advanceTimersByTimeAsync(44_000)
  expect(onSettled).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(onSettled).toHaveBeenCalledOnce()
})
