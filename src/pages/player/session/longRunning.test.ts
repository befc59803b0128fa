// Tests how a player deals with outages, failed starts and changes of the operator's streams.
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { addresses } from '../../../base/app/deployment/globals'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { startNavigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { reloadEpgChannels } from '../../../services/content/guide/epgBundles'
import { files, requests, stubStorage } from '../../../services/content/storage.fixture'
import { suspendAutoHide } from '../../../services/player/controlsAutoHide'
import { onTitlePlaying } from './engineEvents'
import { createSession, type Session } from './session'
import { onStreamError, startPlayer, stopPlayer } from './start'
import { playVideo } from './transport'
import { onConnectionChange } from './usePlayerLifecycle'
import { zap } from './zapper'

vi.mock('../../../kit/focus/focus', () => ({ getCurrentFocus: () => '', setFocus() {} }))

const CONNECTION_ERROR = { type: 'ERROR - 1002', error: 'HTTP_ERROR', status: 0 }
let session: Session
let stopNavigation = () => {}
const advance = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const currentUrl = () => session.store.getState().stream?.url

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers()
  stubStorage(['Channels'])
  stopNavigation = startNavigation('Home')
})
afterEach(() => {
  stopPlayer(session)
  session.clearTimers()
  stopNavigation()
  vi.useRealTimers()
})

/** Loads the list of channels, with their streams on the given server. */
async function loadChannels(server: string) {
  const channels = ['one', 'two'].map((_id, at) => ({
    _id,
    name: _id,
    number: at + 1,
    streams: { urls: { standard_url: `https://${server}.test/${_id}.m3u8` } },
  }))
  const categories = [{ category_id: 'all', translations: [{ l: 'en', t: 'All' }], channels }]
  files.set('channels/bundles/main_bundle_v3.json', [{ categories }])
  appStore.setState({ product: { bundles: { channels: ['main'] } } })
  const loading = reloadEpgChannels()
  await advance(1)
  await loading
}

test.each([
  ['a failed channel restarts from', 'one', () => void onStreamError(session, CONNECTION_ERROR)],
  ['zapping to the next channel uses', 'two', () => zap(session, 1)],
])('after the operator has moved its streams, %s the new address', async (_, id, action) => {
  await loadChannels('old')
  getContentAdapter('Channels').play(contentStore.getState().channelsListFlat.get('one')!)
  session = createSession('Channels')
  await startPlayer(session)
  expect(currentUrl()).toBe('https://old.test/one.m3u8')

  await loadChannels('new')
  vi.stubGlobal(
    'fetch',
    async (address: string) => new Response('', { status: address.includes('old.test') ? 404 : 200 }),
  )
  action()
  await advance(120)
  expect(currentUrl()).toBe(`https://new.test/${id}.m3u8`)
})

test.each([
  ['a film', 'Movies', { _id: 'one' }],
  ['an episode', 'Series', { _id: 's' }],
] as const)(
  '%s that has disappeared from its server continues at the address in its current details',
  async (_, type, item) => {
    const at = (server: string) => ({ _id: 'one', streams: { url: `https://${server}.test/one.m3u8` } })
    const details = { ...at('new'), ...item, seasons: [{ _id: 's1', episodes: [at('new')] }] }
    vi.stubGlobal('fetch', async (address: string) =>
      address.includes('details')
        ? Response.json(details)
        : new Response('', { status: address.includes('old.test') ? 404 : 200 }),
    )
    const nav = type === 'Series' ? { item, subItem: at('old') } : { item: at('old') }
    contentStore.getState().setNavigationState(type, nav as object)
    session = createSession(type)
    await startPlayer(session)
    onTitlePlaying(session)
    void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404', status: 404 })
    await advance(20)
    expect([session.store.getState().error, currentUrl()]).toEqual([undefined, 'https://new.test/one.m3u8'])
  },
)

/** Calls `onStart` for each load of the title's stream. Returns when they began, in seconds. */
async function watchStarts(seconds: number, onStart: () => void): Promise<number[]> {
  const starts = new Map<unknown, number>()
  for (let second = 0; second < seconds; second += 1) {
    const { playback } = session
    if (!starts.has(playback)) {
      starts.set(playback, second)
      onStart()
    }
    await advance(1)
  }
  return [...starts.values()]
}

const film = (url: string) => ({ item: { _id: 'film', streams: { url } } })
const channel = { item: { _id: 'one', streams: { urls: { standard_url: '/one.m3u8' } } } }

test.each([
  ['a film', 'Movies', film('/film.m3u8'), CONNECTION_ERROR],
  ['a film that is a plain file', 'Movies', film('/film.mp4'), { type: 'ERROR - 3002', error: 'VIDEO_ERROR' }],
  ['a channel', 'Channels', channel, CONNECTION_ERROR],
  ['a camera', 'Cams', channel, CONNECTION_ERROR],
] as const)(
  'after an outage, %s resumes within seconds, even if Play was pressed during the outage',
  async (_, type, nav, error) => {
    let isSilent = true
    vi.stubGlobal('fetch', async () => {
      if (isSilent) throw new TypeError('Failed to fetch')
      return new Response('')
    })
    contentStore.getState().setNavigationState(type, nav)
    session = createSession(type)
    await startPlayer(session)
    const url = currentUrl()
    onTitlePlaying(session)
    void onStreamError(session, error)
    await advance(10)
    playVideo(session)
    await advance(1)
    void onStreamError(session, error)
    await advance(600)
    expect(session.store.getState().error).toBeDefined()
    isSilent = false
    await advance(10)
    expect([session.store.getState().error, currentUrl()]).toEqual([undefined, url])
  },
)

test('a film that was opened while its server responded with 503 starts once that has recovered', async () => {
  const server = { status: 503 }
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (address: string) =>
    address.includes('cdn.test') ? new Response('', server) : fetch(address),
  )
  contentStore.getState().setNavigationState('Movies', film('https://cdn.test/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 503', status: 503 })
  await advance(600)
  expect(session.store.getState().error).toBeDefined()
  // The server of the catalogue must not get the requests of everybody who waits for the film's server.
  expect(requests.filter(path => path.includes('details'))).toEqual([])
  server.status = 200
  await advance(30)
  expect([session.store.getState().error, currentUrl()]).toEqual([undefined, 'https://cdn.test/film.m3u8'])
})

test('an ad that the operator shows only once is still due after a failed start', async () => {
  Object.assign(addresses(), { adServer: 'https://ads.test' })
  const castoolavast = { publisher_id: 'p', occurrence: 'onetime', types: [{ name: 'Channels' }] }
  const { application } = appStore.getState()
  appStore.getState().setApplication({ screens: [{ type: 'Player', content: [{ castoolavast }] }] } as never)
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  const vast = session.store.getState().stream?.vast
  expect(vast).toContain('content_id=film')
  void onStreamError(session, CONNECTION_ERROR)
  playVideo(session)
  await advance(1)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { vast } })
  appStore.setState({ application })
})

test('an open list of channels stays open when the network returns', async () => {
  contentStore.getState().setNavigationState('Channels', channel)
  session = createSession('Channels')
  await startPlayer(session)
  void onStreamError(session, CONNECTION_ERROR)
  session.store.setState({ panel: 'channels' })
  onConnectionChange(session, true)
  await advance(1)
  expect(session.store.getState()).toMatchObject({ error: undefined, panel: 'channels' })
})

test('a film that was opened without a network starts once that is back, even behind a dialog', async () => {
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  void onStreamError(session, CONNECTION_ERROR)
  const closeDialog = suspendAutoHide()
  onConnectionChange(session, true)
  closeDialog()
  await advance(1)
  expect([session.store.getState().error, currentUrl()]).toEqual([undefined, '/film.m3u8'])
})

test.each([
  ['/film.m3u8', CONNECTION_ERROR],
  ['/film.mp4', { type: 'ERROR - 3004', error: 'VIDEO_ERROR' }],
])(
  '%s, opened during an outage, plays once its server responds, and is not retried if it fails after that',
  async (url, error) => {
    let isSilent = true
    vi.stubGlobal('fetch', async () => {
      if (isSilent) throw new TypeError('Failed to fetch')
      return new Response('')
    })
    contentStore.getState().setNavigationState('Movies', film(url))
    session = createSession('Movies')
    await startPlayer(session)
    void onStreamError(session, error)
    await advance(600)
    expect(session.store.getState().error).toBeDefined()
    isSilent = false
    await advance(10)
    expect([session.store.getState().error, currentUrl()]).toEqual([undefined, url])
    expect(session.store.getState().stream).toHaveProperty('vast')
    void onStreamError(session, { type: 'ERROR - 3016', error: 'VIDEO_ERROR' })
    await advance(600)
    expect(session.store.getState().error).toBeDefined()
  },
)

test('a film that keeps failing although its server responds is retried at growing intervals', async () => {
  vi.stubGlobal('fetch', async () => new Response(''))
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  const starts = await watchStarts(600, () => {
    onTitlePlaying(session)
    void onStreamError(session, { type: 'ERROR - 3016', error: 'VIDEO_ERROR' })
  })
  expect(starts.length).toBeGreaterThan(10)
  expect(starts.length).toBeLessThan(60)
})

test.each([
  ['a minute if something is missing', 404, 60],
  ['a quarter of an hour if its server is down', 503, 900],
])('a film that never plays is retried for %s, and again after a press of Play', async (_, status, seconds) => {
  vi.stubGlobal('fetch', async () => new Response(''))
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  for (const press of [() => {}, playVideo]) {
    press(session)
    const starts = await watchStarts(3600, () => {
      void onStreamError(session, { type: 'ERROR - 1001', error: `BAD_HTTP_STATUS ${status}`, status })
    })
    expect(starts.at(-1)).toBeGreaterThan(seconds / 2)
    expect(starts.at(-1)).toBeLessThan(seconds + 5)
    const { playback } = session
    for (const isConnected of [false, true]) onConnectionChange(session, isConnected)
    expect(session.playback).toBe(playback)
  }
})
