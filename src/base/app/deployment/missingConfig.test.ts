import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reloadOnceConfigured } from './missingConfig'

const location = { href: 'https://tv.test/', reload: vi.fn() }
let responses: (Response | undefined)[] = []

beforeEach(() => {
  vi.useFakeTimers()
  location.reload.mockClear()
  vi.stubGlobal('window', { location })
  vi.stubGlobal('document', {
    createElement: () => ({}),
    head: {
      append(script: { onload: () => void }) {
        if (responses.length === 0) Object.assign(window, { PLATFORM: 'web' })
        script.onload()
      },
    },
  })
  vi.stubGlobal('fetch', async () => responses.shift() ?? Promise.reject(new TypeError('Failed to fetch')))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a missing config.js is requested until it loads, and each failure names its cause', async () => {
  const reported: string[] = []
  responses = [undefined, new Response('', { status: 503 }), new Response('', { status: 404 }), Response.json({})]
  responses.push(Response.json({}))
  void reloadOnceConfigured(({ faults }) => reported.push(...faults))
  await vi.advanceTimersByTimeAsync(120_000)
  expect(reported).toEqual([
    'The web server isn’t responding, or this device is offline.',
    'The web server responded with HTTP 503.',
    'The file is missing next to index.html, or it has a syntax error.',
    'The file is missing next to index.html, or it has a syntax error.',
  ])
  expect(location.reload).toHaveBeenCalledOnce()
})
