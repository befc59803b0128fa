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
  querySelectorAll: (selector: string) => (selector === 'video' ? videos : []),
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

/** Preloads the code of a page that the viewer hasn't opened. */
async function fetchAhead(name: string, ...responses: (() => Response)[]) {
  vi.stubGlobal('fetch', async (address: string) => {
    if (String(address).includes('version.json')) return Response.json({ version: 'new' })
    return (responses.length > 1 ? responses.shift()! : responses[0]!)()
  })
  const load = vi.fn(async () => ({}))
  lazyModule(() => fetchThenImport(load, [name], 'https://tv.test/assets/main.js')).preload()
  await vi.advanceTimersByTimeAsync(10_000)
  return load
}

test("audio that plays on Home isn't interrupted by a reload if the new version has deleted code", async () => {
  videos.push({ paused: false, currentTime: 42 })
  await fetchAhead('settings.js', () => new Response('', { status: 404 }))
  expect(reload).not.toHaveBeenCalled()
})

const networkError = () => {
  throw new TypeError('Failed to fetch')
}
const htmlPage = () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } })

test.each<[cause: string, respond: () => Response, reloads: number]>([
  ['a network error', networkError, 0],
  ['an overloaded server', () => new Response('', { status: 503 }), 0],
  ['a deleted file', () => new Response('', { status: 410 }), 1],
  ['an HTML page instead of the script', htmlPage, 1],
])('with %s, the page reloads to the new version only if its code was deleted', async (cause, respond, reloads) => {
  const load = await fetchAhead(`${cause}.js`, respond, () => new Response(''))
  expect([reload.mock.calls.length, load.mock.calls.length]).toEqual([reloads, 1 - reloads])
})
