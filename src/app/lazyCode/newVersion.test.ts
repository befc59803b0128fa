// While the application is open, a newer version comes onto the server.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const reload = vi.fn()
const tab = {
  location: { reload, href: 'https://tv.test/', search: '', hash: '' },
  localStorage: { getItem: () => null, setItem() {} },
}
const videos: { paused: boolean; currentTime: number }[] = []

vi.stubGlobal('window', Object.assign(new EventTarget(), tab))
vi.stubGlobal('navigator', { userActivation: { isActive: false } })
vi.stubGlobal('document', {
  scripts: [],
  querySelector: () => ({ content: 'old' }),
  querySelectorAll: (what: string) => (what === 'video' ? videos : []),
})

const { startNavigation } = await import('../routes/navigation')
const { fetchThenImport } = await import('./fetchThenImport')
const { lazyModule } = await import('./lazyComponent')

let stopNavigation = () => {}
beforeEach(() => {
  vi.useFakeTimers()
  reload.mockClear()
  videos.length = 0
  stopNavigation = startNavigation('Home')
})
afterEach(() => {
  stopNavigation()
  vi.useRealTimers()
})

/** Fetches the code of a page ahead of time; nobody has asked for it. `answers`: those for its script, one after the other. */
async function fetchAhead(name: string, ...answers: (() => Response)[]) {
  vi.stubGlobal('fetch', async (address: string) => {
    if (String(address).includes('version.json')) return Response.json({ version: 'new' })
    return (answers.length > 1 ? answers.shift()! : answers[0]!)()
  })
  const load = vi.fn(async () => ({}))
  lazyModule(() => fetchThenImport(load, [name], 'https://tv.test/assets/main.js')).preload()
  await vi.advanceTimersByTimeAsync(10_000)
  return load
}

test('a song that sounds over Home is not ended for code that the new version has replaced', async () => {
  videos.push({ paused: false, currentTime: 42 })
  await fetchAhead('settings.js', () => new Response('', { status: 404 }))
  expect(reload).not.toHaveBeenCalled()
})

const hiccup = () => {
  throw new TypeError('Failed to fetch')
}
const page = () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } })

test.each<[what: string, answer: () => Response, reloads: number]>([
  ['a hiccup of the line', hiccup, 0],
  ['a server that is overloaded', () => new Response('', { status: 503 }), 0],
  ['a file that is gone', () => new Response('', { status: 410 }), 1],
  ['a page in its place', page, 1],
])('%s: the page makes way for the new version only if its code is gone', async (what, answer, reloads) => {
  const load = await fetchAhead(`${what}.js`, answer, () => new Response(''))
  expect([reload.mock.calls.length, load.mock.calls.length]).toEqual([reloads, 1 - reloads])
})
