// Tests that reports about what was watched arrive exactly once.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { inMemoryLocalStorage } from '../../../base/host/stored/localStorage.fixture'

vi.mock('../../../base/app/deployment/globals', async importOriginal => {
  const globals = await importOriginal<typeof import('../../../base/app/deployment/globals')>()
  return { ...globals, getGlobals: () => ({ ...globals.getGlobals(), AppReportingUrl: 'https://reports.test' }) }
})

const content = { contentType: 'Movie', mainType: 'Movies', id: '1', name: 'Film', subname: '', provider: '' } as const
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const respond = async (status = 200) => new Response(null, { status })

let stored: Map<string, string>
let page: ReturnType<typeof newPage>
let network: () => Promise<Response>
/** The watched seconds in the reports that have arrived. */
let received: number[]

const newPage = () => {
  const document = Object.assign(new EventTarget(), { visibilityState: 'visible' })
  return Object.assign(new EventTarget(), {
    document,
    navigator: { onLine: true },
    localStorage: inMemoryLocalStorage(stored),
  })
}

beforeEach(() => {
  vi.useFakeTimers()
  stored = new Map()
  received = []
  network = respond
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    const reply = await network()
    if (reply.ok && address.includes('/contentConsumption')) received.push(JSON.parse(body).d)
    return reply
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Opens the application in a new tab, with a signed-in customer. */
async function openApp() {
  page = newPage()
  vi.stubGlobal('window', page)
  vi.resetModules()
  const { authStore } = await import('../../../base/app/stores/authStore')
  authStore.setState({ user: { customer: {} }, userId: 'viewer' })
  const { Reporting } = await import('./Reporting')
  const { reportWatchTime } = await import('../../player/engine/playbackReports')
  const { createMediaEvents } = await import('../../player/media/mediaEvents')
  return {
    async openPage(pageType = 'Home') {
      Reporting.sendReport('page', { pageType, duration: 60 })
      await wait(10)
    },
    playFilm() {
      const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
      const handle = { addEventListener, removeEventListener, currentTime: 0, duration: 5400 }
      const close = reportWatchTime(handle, { contentType: 'Movies' }, content, 20)
      async function play(seconds: number) {
        for (let second = 0; second < seconds; second += 1) {
          await wait(1)
          handle.currentTime += 1
          emit('timeupdate', handle)
        }
      }
      return { close, play }
    },
  }
}

test.each<[string, typeof network]>([
  ['a lost connection', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['a connection without responses', () => new Promise(() => {})],
  ['an overloaded service', () => respond(503)],
])('a watch report that failed with %s is sent after the next start', async (_, failure) => {
  const app = await openApp()
  const { play, close } = app.playFilm()
  await play(60)
  network = failure
  close()
  await app.openPage()
  expect(received).toEqual([])
  network = respond
  const next = await openApp()
  for (const pageType of ['Home', 'Movies']) await next.openPage(pageType)
  expect(received).toEqual([60])
})

test.each([
  ['is closed', true, 200, [60]],
  ['is closed without a connection', false, 200, []],
  ['is closed during an outage', true, 503, []],
])('if the application %s during a film, the film is reported once', async (_, onLine, status, atOnce) => {
  const app = await openApp()
  const { play } = app.playFilm()
  await play(60)
  network = () => respond(status)
  await app.openPage()
  page.navigator.onLine = onLine
  page.dispatchEvent(new Event('pagehide'))
  await wait(0)
  expect(received).toEqual(atOnce)
  network = respond
  await (await openApp()).openPage()
  expect(received).toEqual([60])
})

test('if the application ends while it is hidden, the film is reported after the next start', async () => {
  const { play } = (await openApp()).playFilm()
  await play(64)
  page.document.visibilityState = 'hidden'
  page.document.dispatchEvent(new Event('visibilitychange'))
  const next = await openApp()
  await next.openPage()
  await next.openPage()
  expect(received).toEqual([64])
})

test('if another tab opens during a film, no watched seconds are lost or reported twice', async () => {
  const { play, close } = (await openApp()).playFilm()
  await play(100)
  const here = page
  await (await openApp()).openPage()
  vi.stubGlobal('window', here)
  await play(50)
  close()
  await wait(0)
  expect(received.reduce((sum, seconds) => sum + seconds, 0)).toBe(150)
})

test('watch reports that failed are each sent once when the service is available again', async () => {
  const app = await openApp()
  network = () => respond(503)
  for (const seconds of [30, 40, 50]) {
    const { play, close } = app.playFilm()
    await play(seconds)
    close()
  }
  network = respond
  await app.openPage()
  await app.openPage()
  expect(received).toEqual([30, 40, 50])
})

test("a report that the service rejects isn't sent again", async () => {
  const app = await openApp()
  const { play, close } = app.playFilm()
  await play(60)
  network = () => respond(400)
  close()
  await wait(0)
  expect([...stored.keys()]).toEqual([])
})
