import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { awaitConfig } from './missingConfig'

const location = { href: 'https://tv.test/', reload: vi.fn() }
let answers: (Response | undefined)[] = []

beforeEach(() => {
  vi.useFakeTimers()
  location.reload.mockClear()
  vi.stubGlobal('window', { location })
  vi.stubGlobal('document', {
    createElement: () => ({}),
    head: {
      append(script: { onload: () => void }) {
        if (answers.length === 0) Object.assign(window, { PLATFORM: 'web' })
        script.onload()
      },
    },
  })
  vi.stubGlobal('fetch', async () => answers.shift() ?? Promise.reject(new TypeError('Failed to fetch')))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a config.js that has not come is asked for until it does, and each time the side that failed is named', async () => {
  const told: string[] = []
  answers = [undefined, new Response('', { status: 503 }), new Response('', { status: 404 }), Response.json({})]
  answers.push(Response.json({}))
  void awaitConfig(({ faults }) => told.push(...faults))
  await vi.advanceTimersByTimeAsync(120_000)
  expect(told).toEqual([
    'The web server does not answer, or this device has no connection.',
    'The web server answers: HTTP 503',
    'It is missing beside index.html, or has a mistake in its syntax.',
    'It is missing beside index.html, or has a mistake in its syntax.',
  ])
  expect(location.reload).toHaveBeenCalledOnce()
})
