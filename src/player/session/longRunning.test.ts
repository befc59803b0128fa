// A player that is left on for days, over outages and changes at the operator's.
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { startNavigation } from '../../app/routes/navigation'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { reloadEpg } from '../../content/guide/epgBundles'
import { files, stubStorage } from '../../content/storage.fixture'
import { suspendAutoHide } from '../service/controlsAutoHide'
import { createSession, type Session } from './session'
import { onStreamError, startPlayer, stopPlayer } from './start'
import { playVideo } from './transport'
import { onConnectionChange } from './usePlayerLifecycle'
import { zap } from './zapper'

vi.mock('../../focus/focus', () => ({ getCurrentFocus: () => '', setFocus() {} }))

const BROKEN = { type: 'ERROR - 1002', error: 'HTTP_ERROR' }
let session: Session
let stopNavigation = () => {}
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const urlOf = () => session.store.getState().stream?.url

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers()
  stubStorage(['Channels'])
  stopNavigation = startNavigation('Home')
})
afterEach(() => {
  stopPlayer(session)
  session.endTimers()
  stopNavigation()
  vi.useRealTimers()
})

/** The line-up, as the operator has it at that moment. */
async function loadLineup(host: string) {
  const channels = ['one', 'two'].map((_id, at) => ({
    _id,
    name: _id,
    number: at + 1,
    streams: { urls: { standard_url: `https://${host}.test/${_id}.m3u8` } },
  }))
  const categories = [{ category_id: 'all', translations: [{ l: 'en', t: 'All' }], channels }]
  files.set('channels/bundles/main_bundle_v3.json', [{ categories }])
  appStore.setState({ product: { bundles: { channels: ['main'] } } })
  const loading = reloadEpg()
  await pass(1)
  await loading
}

test.each([
  ['comes back at', 'one', () => void onStreamError(session, BROKEN)],
  ['leads on to the next one at', 'two', () => zap(session, 1)],
])('a channel that is left on %s the address to which the operator has moved it', async (_, id, goOn) => {
  await loadLineup('old')
  getContentAdapter('Channels').play(contentStore.getState().channelsListFlat.get('one')!)
  session = createSession('Channels')
  await startPlayer(session)
  expect(urlOf()).toBe('https://old.test/one.m3u8')

  await loadLineup('new')
  vi.stubGlobal(
    'fetch',
    async (address: string) => new Response('', { status: address.includes('old.test') ? 404 : 200 }),
  )
  goOn()
  await pass(120)
  expect(urlOf()).toBe(`https://new.test/${id}.m3u8`)
})

test.each([
  ['a film', 'Movies', { _id: 'one' }],
  ['an episode', 'Series', { _id: 's' }],
] as const)('%s whose host has it no more goes on where its details have it by now', async (_, type, item) => {
  const at = (host: string) => ({ _id: 'one', streams: { url: `https://${host}.test/one.m3u8` } })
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
  session.run!.playingSince = Date.now()
  void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404' })
  await pass(20)
  expect([session.store.getState().error, urlOf()]).toEqual([undefined, 'https://new.test/one.m3u8'])
})

const film = (url: string) => ({ item: { _id: 'film', streams: { url } } })
const channel = { item: { _id: 'one', streams: { urls: { standard_url: '/one.m3u8' } } } }

test.each([
  ['a film', 'Movies', film('/film.m3u8'), BROKEN],
  ['a film that is a plain file', 'Movies', film('/film.mp4'), { type: 'ERROR - 3002', error: 'VIDEO_ERROR' }],
  ['a channel', 'Channels', channel, BROKEN],
  ['a camera', 'Cams', channel, BROKEN],
] as const)('after an outage, %s is back within seconds, also once Play was pressed', async (_, type, nav, fault) => {
  let isSilent = true
  vi.stubGlobal('fetch', async () => {
    if (isSilent) throw new TypeError('Failed to fetch')
    return new Response('')
  })
  contentStore.getState().setNavigationState(type, nav)
  session = createSession(type)
  await startPlayer(session)
  const url = urlOf()
  session.run!.playingSince = Date.now()
  void onStreamError(session, fault)
  await pass(10)
  playVideo(session)
  await pass(1)
  void onStreamError(session, fault)
  await pass(600)
  expect(session.store.getState().error).toBeDefined()
  isSilent = false
  await pass(10)
  expect([session.store.getState().error, urlOf()]).toEqual([undefined, url])
})

test('a film that was opened without a network begins when that is there, though a dialog had to say so', async () => {
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  void onStreamError(session, BROKEN)
  const closeDialog = suspendAutoHide()
  onConnectionChange(session, true)
  closeDialog()
  await pass(1)
  expect([session.store.getState().error, urlOf()]).toEqual([undefined, '/film.m3u8'])
})

test.each([
  ['/film.m3u8', BROKEN],
  ['/film.mp4', { type: 'ERROR - 3004', error: 'VIDEO_ERROR' }],
])(
  '%s, which has begun in an outage, plays once its host answers, and is tried no more if it fails then',
  async (url, fault) => {
    let isSilent = true
    vi.stubGlobal('fetch', async () => {
      if (isSilent) throw new TypeError('Failed to fetch')
      return new Response('')
    })
    contentStore.getState().setNavigationState('Movies', film(url))
    session = createSession('Movies')
    await startPlayer(session)
    void onStreamError(session, fault)
    await pass(600)
    expect(session.store.getState().error).toBeDefined()
    isSilent = false
    await pass(10)
    expect([session.store.getState().error, urlOf()]).toEqual([undefined, url])
    // Its ad is still due.
    expect(session.store.getState().stream).toHaveProperty('vast')
    void onStreamError(session, { type: 'ERROR - 3016', error: 'VIDEO_ERROR' })
    await pass(600)
    expect(session.store.getState().error).toBeDefined()
  },
)

test('a film that can be played no further, though its host answers, is tried ever more seldom', async () => {
  vi.stubGlobal('fetch', async () => new Response(''))
  contentStore.getState().setNavigationState('Movies', film('/film.m3u8'))
  session = createSession('Movies')
  await startPlayer(session)
  const tries = new Set()
  for (let second = 0; second < 600; second += 1) {
    const { run } = session
    if (!tries.has(run)) {
      run!.playingSince = Date.now()
      void onStreamError(session, { type: 'ERROR - 3016', error: 'VIDEO_ERROR' })
    }
    tries.add(run)
    await pass(1)
  }
  expect(tries.size).toBeGreaterThan(10)
  // The last pauses are 12 seconds or longer.
  expect(tries.size).toBeLessThan(60)
})
