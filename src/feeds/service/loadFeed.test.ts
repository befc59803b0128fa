import { expect, onTestFinished, test, vi } from 'vitest'
import { loadFeed } from './loadFeed'

const source = { url: 'https://feeds.example/harbour.xml' }

/** A worker that says this, and then nothing more. */
const workerSaying = (...messages: string[]) =>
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
  ['the script that reads it never arrives', workerSaying()],
  ['the device has ended that script for want of memory', workerSaying('ready')],
  ['there are no workers, and its server is silent', undefined],
])('a viewer waits three quarters of a minute for a feed, and no longer, when %s', async (_, Worker) => {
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
  const end = vi.fn()
  loadFeed(source, { closing: new AbortController().signal, triesWithoutName: true }).then(end, end)
  await vi.dynamicImportSettled()
  await vi.advanceTimersByTimeAsync(44_000)
  expect(end).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(end).toHaveBeenCalledOnce()
})
