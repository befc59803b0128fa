// What was watched reaches the operator once, whatever becomes of the line and of the application.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { inMemoryLocalStorage } from '../../../host/stored/localStorage.fixture'

vi.mock('../../../app/deployment/globals', async importOriginal => {
  const globals = await importOriginal<typeof import('../../../app/deployment/globals')>()
  return { ...globals, getGlobals: () => ({ ...globals.getGlobals(), AppReportingUrl: 'https://reports.test' }) }
})

const content = { contentType: 'Movie', mainType: 'Movies', id: '1', name: 'Film', subname: '', provider: '' } as const
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const answer = async (status = 200) => new Response(null, { status })

let stored: Map<string, string>
let page: ReturnType<typeof newPage>
let line: () => Promise<Response>
/** The seconds of each viewing that the service has. */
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
  line = answer
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    const reply = await line()
    if (reply.ok && address.includes('/contentConsumption')) received.push(JSON.parse(body).d)
    return reply
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** The application in a page of its own, with somebody signed in. */
async function open() {
  page = newPage()
  vi.stubGlobal('window', page)
  vi.resetModules()
  const { authStore } = await import('../../../app/stores/authStore')
  authStore.setState({ user: { customer: {} }, userId: 'viewer' })
  const { Reporting } = await import('./Reporting')
  const { reportWatchTime } = await import('../../../player/service/engine/playbackReports')
  const { createMediaEvents } = await import('../../../player/service/media/mediaEvents')
  return {
    async look(pageType = 'Home') {
      Reporting.sendReport('page', { pageType, duration: 60 })
      await wait(10)
    },
    film() {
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

test.each<[string, typeof line]>([
  ['a line that is gone', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['a line that is silent', () => new Promise(() => {})],
  ['a service that is overloaded', () => answer(503)],
])('a viewing that met %s is told by the next run', async (_, failure) => {
  const app = await open()
  const { play, close } = app.film()
  await play(60)
  line = failure
  close()
  await app.look()
  expect(received).toEqual([])
  line = answer
  const next = await open()
  for (const pageType of ['Home', 'Movies']) await next.look(pageType)
  expect(received).toEqual([60])
})

test.each([
  ['is closed', true, 200, [60]],
  ['is closed without a connection', false, 200, []],
  ['is closed while the service is away', true, 503, []],
])('when the application %s over a film, that is told once', async (_, onLine, status, atOnce) => {
  const app = await open()
  const { play } = app.film()
  await play(60)
  line = () => answer(status)
  await app.look()
  page.navigator.onLine = onLine
  page.dispatchEvent(new Event('pagehide'))
  await wait(0)
  expect(received).toEqual(atOnce)
  line = answer
  await (await open()).look()
  expect(received).toEqual([60])
})

test('an application that is ended while it is hidden has told nothing, and the next run does', async () => {
  const { play } = (await open()).film()
  await play(64)
  page.document.visibilityState = 'hidden'
  page.document.dispatchEvent(new Event('visibilitychange'))
  const next = await open()
  await next.look()
  await next.look()
  expect(received).toEqual([64])
})

test('a film that goes on while another tab opens is counted on from there', async () => {
  const { play, close } = (await open()).film()
  await play(100)
  const here = page
  await (await open()).look()
  vi.stubGlobal('window', here)
  await play(50)
  close()
  await wait(0)
  expect(received.reduce((sum, seconds) => sum + seconds, 0)).toBe(150)
})

test('viewings without a connection are told when there is one again, each once', async () => {
  const app = await open()
  line = () => answer(503)
  for (const seconds of [30, 40, 50]) {
    const { play, close } = app.film()
    await play(seconds)
    close()
  }
  line = answer
  await app.look()
  await app.look()
  expect(received).toEqual([30, 40, 50])
})

test('what the service refuses is not told for ever', async () => {
  const app = await open()
  const { play, close } = app.film()
  await play(60)
  line = () => answer(400)
  close()
  await wait(0)
  expect([...stored.keys()]).toEqual([])
})
