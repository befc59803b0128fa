// Tests a session without a player engine.
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { HIDE_CONTROLS_TIMEOUT_MS, PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../../base/app/constants'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { guideDayKey, isGuideOld } from '../../../services/content/guide/epgBundles'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { suspendAutoHide } from '../../../services/player/controlsAutoHide'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { createMediaEvents } from '../../../services/player/media/mediaEvents'
import { playerCallbacks } from '../../../services/player/playerCallbacks'
import type { SkippableSection } from '../../../services/player/titles/skippableSections'
import { handleEngineEvents, onTitlePlaying } from './engineEvents'
import { guideActions } from './guideActions'
import { closePanel, openPanel } from './panels'
import { saveProgress } from './progress'
import { createRemoteKeys } from './remoteKeys'
import { createSession, type Session } from './session'
import { onSkipSegment } from './skipping'
import { restartSleepTimer } from './sleepTimer'
import {
  approveAndStart,
  onMinuteTick,
  onStreamError,
  restartPlayer,
  showError,
  startPlayer,
  stopPlayer,
} from './start'
import { cancelChannelChoice, onBackKey, onEnd, playNeighbour, switchTitle } from './switchTitle'
import { onPlayPause, onScrubberDrag, pauseVideo, playVideo, seekBy } from './transport'
import { onAppStateChange } from './usePlayerLifecycle'

vi.mock('../../../kit/focus/focus', () => ({ getCurrentFocus: () => 'scrubber', setFocus() {} }))
vi.mock('../../../services/diagnostics/crashReporting', () => ({ notifyCrashReporting() {} }))
const build = vi.hoisted(() => ({ isTV: true, isPhone: false, isWeb: false, isPWA: false, isWebBased: false }))
vi.mock('../../../base/app/device/platform', async importOriginal => ({
  ...(await importOriginal<object>()),
  isTV: () => build.isTV,
  isPhone: () => build.isPhone,
  isWeb: () => build.isWeb,
  isPWA: () => build.isPWA,
  isWebBased: () => build.isWebBased,
}))
vi.mock('../../../base/host/capabilities', async importOriginal => {
  const { capabilities } = await importOriginal<typeof import('../../../base/host/capabilities')>()
  return { capabilities: () => ({ ...capabilities(), closesPlayerInBackground: build.isTV && !build.isWebBased }) }
})
const refreshTodaysGuideWhenDue = vi.hoisted(() => vi.fn(async () => true))
vi.mock('../../../services/content/guide/epgBundles', async importOriginal => ({
  ...(await importOriginal<object>()),
  refreshTodaysGuideWhenDue,
}))
const refreshIpAddress = vi.hoisted(() => vi.fn(async () => false))
vi.mock('../../../services/player/addresses/streamToken', async importOriginal => ({
  ...(await importOriginal<object>()),
  refreshIpAddress,
}))
const written = vi.hoisted((): string[] => [])
const watchingStatus = vi.hoisted(() => vi.fn())
vi.mock('../../../services/profiles/taste/tally', () => ({ writeRecommendation: async () => written.push('taste') }))
vi.mock('../../../services/profiles/lists/watchings', () => ({
  manageWatching: async () => written.push('progress'),
  watchingStatus,
}))
const flushPlaybackPosition = vi.hoisted(() => vi.fn())
vi.mock('../../../services/profiles/documentSync', async importOriginal => ({
  ...(await importOriginal<object>()),
  flushPlaybackPosition,
}))

const { setNavigationState, reset } = contentStore.getState()
// By default, the film has no duration: the catalogue may not know it.
const film = (_id: string, more?: object) =>
  setNavigationState('Movies', { item: { _id, streams: { url: `/${_id}.m3u8` }, ...more } })
const settle = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
const subscribeToCatchup = () => {
  appStore.setState({ product: { services: { catchuptv: true } } as never })
  onTestFinished(() => appStore.setState({ product: null }))
}

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers()
  reset()
  deviceStore.setState({ isConnectedToNetwork: true })
  playerStore.setState({ showControls: false, seekPosition: null })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('the parental code starts the film that was locked, even if another page has changed the navigation state', async () => {
  const session = createSession('Movies')
  film('locked', { parental: { enabled: true } })
  await startPlayer(session)
  expect(session.store.getState()).toMatchObject({ gate: 'lock', panel: 'parental', stream: undefined })
  film('other')
  approveAndStart(session)
  await settle()
  expect(session.store.getState().stream?.url).toBe('/locked.m3u8')
  expect(contentStore.getState().movieNav.item?._id).toBe('locked')
})

test.each([
  [{ upsell: true }, 'upsell'],
  [{ payperview: { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 3 }] } }, 'payPerView'],
  [{ parental: { enabled: true } }, 'parental'],
])('for a title with %j, the play key opens the panel %s', async (more, panel) => {
  const session = createSession('Movies')
  film('stopped', more)
  await startPlayer(session)
  session.store.setState({ panel: undefined })
  createRemoteKeys(session).onKey({ eventType: 'play', eventKeyAction: 'down' })
  expect(session.store.getState()).toMatchObject({ panel, stream: undefined })
})

test('the controls of a paused title stay visible, also after its opening titles were skipped', () => {
  const session = createSession('Movies')
  session.store.setState({ isPaused: true, skipSegment: { start: 0, end: 60 } as SkippableSection })
  onSkipSegment(session)
  session.controls.showControls()
  vi.advanceTimersByTime(2 * HIDE_CONTROLS_TIMEOUT_MS)
  expect(playerStore.getState().showControls).toBe(true)
})

test('the controls stay visible behind a dialog, whether the title is paused or playing', () => {
  const { controls, store } = createSession('Movies')
  controls.showControls()
  const close = suspendAutoHide()
  store.setState({ isPaused: true })
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  store.setState({ isPaused: false })
  vi.advanceTimersByTime(3 * HIDE_CONTROLS_TIMEOUT_MS)
  expect(playerStore.getState().showControls).toBe(true)
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS / 2)
  close()
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS - 1)
  expect(playerStore.getState().showControls).toBe(true)
  vi.advanceTimersByTime(1)
  expect(playerStore.getState().showControls).toBe(false)
})

test('a title is looked up for its own player only, and again if that player was covered meanwhile', async () => {
  onTestFinished(startNavigation('Home'))
  const urlIn = ({ store }: Session) => store.getState().stream?.url
  const lookups: (() => void)[] = []
  Navigation.push('Movie_Player')
  playerCallbacks.setFetchTask(() => new Promise<void>(resolve => lookups.push(resolve)))
  const session = createSession('Movies')
  void startPlayer(session)

  stopPlayer(session)
  Navigation.push('Movie_Player')
  const other = createSession('Movies')
  film('other')
  await startPlayer(other)
  expect(urlIn(other)).toBe('/other.m3u8')
  lookups[0]?.()
  await settle()

  Navigation.goBack()
  void startPlayer(session)
  film('found')
  lookups[1]?.()
  await settle()
  expect(urlIn(session)).toBe('/found.m3u8')
  await startPlayer(session)
  expect(lookups).toHaveLength(2)
})

test("when a title can't be looked up, the play key doesn't start the previous one", async () => {
  onTestFinished(startNavigation('Movie_Player'))
  const session = createSession('Movies')
  film('earlier')
  playerCallbacks.setFetchTask(() => Promise.reject(new Error('away')))
  await startPlayer(session)
  playVideo(session)
  await settle()
  expect(session.store.getState()).toMatchObject({ error: { error: 'NO_STREAM' }, stream: undefined })
})

async function openChannels(more?: object) {
  const itemList = ['a', 'b', 'c'].map(_id => ({ _id, streams: { urls: { standard_url: `/${_id}.m3u8` } }, ...more }))
  setNavigationState('Channels', { item: itemList[0], itemList, itemIndex: 0 })
  const session = createSession('Channels')
  await startPlayer(session)
  const press = (eventType: string) => createRemoteKeys(session).onKey({ eventType, eventKeyAction: 'down' })
  return { session, itemList: itemList as ContentItem[], press }
}

test('a channel that fails does not interrupt the zapping to another one', async () => {
  const { session, press } = await openChannels()
  press('right')
  showError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS' })
  press('right')
  await settle(1000)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { url: '/c.m3u8' } })
})

test.each([
  ['canplay', 'pause'],
  ['pause', 'canplay'],
] as const)(
  'a title that is paused before it plays shows its first frame, with the events %s, %s',
  async (...order) => {
    const session = createSession('Movies')
    const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
    const handle = { addEventListener, removeEventListener, paused: true, play: vi.fn(), pause() {} }
    session.playerHandle.current = handle as unknown as PlayerHandle
    handleEngineEvents(session, session.playerHandle.current)
    film('first')
    await startPlayer(session)
    emit('canplay', {})
    film('next')
    await startPlayer(session)
    emit('sourcechange', {})
    pauseVideo(session)
    emit('pause', {})
    expect(session.store.getState().isPlayerReady).toBe(false)
    for (const name of order) emit(name, {})
    expect(session.store.getState().isPlayerReady).toBe(true)
    createRemoteKeys(session).onKey({ eventType: 'play', eventKeyAction: 'down' })
    expect(handle.play).toHaveBeenCalled()
    stopPlayer(session)
  },
)

test.each([
  [
    'was paused by a phone call is ready, with its controls',
    ['sourcechange', 'pause', 'play', 'pause', 'canplay'],
    true,
  ],
  ['waits for its ads is not ready', ['sourcechange', 'pause', 'canplay'], false],
] as const)('a channel that %s', async (_, events, isReady) => {
  const { session, press } = await openChannels()
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  const handle = { addEventListener, removeEventListener, paused: true, play: vi.fn(), pause() {} }
  session.playerHandle.current = handle as unknown as PlayerHandle
  handleEngineEvents(session, session.playerHandle.current)
  emit('play', {})
  for (const name of events) emit(name, {})
  expect(session.store.getState().isPlayerReady).toBe(isReady)
  expect(playerStore.getState().showControls).toBe(isReady)
  press('play')
  expect(handle.play).toHaveBeenCalledTimes(isReady ? 1 : 0)
  stopPlayer(session)
})

test.each(['right', '3'])('the last-channel key cancels a channel choice that "%s" has begun', async key => {
  const { session, press, itemList } = await openChannels()
  switchTitle(session, () => setNavigationState('Channels', { item: itemList[1], itemIndex: 1 }))
  press(key)
  press('previousChannel')
  expect(session.store.getState()).toMatchObject({ zapperIndex: undefined, osdNumber: undefined })
  await settle(2000)
  expect(session.store.getState().stream?.url).toBe('/a.m3u8')
})

test('in catch-up, the last-channel key returns to the programme that was playing there', async () => {
  const replace = vi.spyOn(Navigation, 'replace')
  subscribeToCatchup()
  const session = createSession('CatchupTV')
  const urlOf = async (start: () => unknown) => {
    start()
    await settle()
    return session.store.getState().stream?.url.match(/\w\/index-\d+/)?.[0]
  }
  const watch = (_id: string, s: number) => () => {
    const streams = { urls: { standard_url: `/${_id}/index.m3u8` } }
    const channel = { _id, streams, interactivetv: { catchuptv_enabled: true } } as unknown as ContentItem
    const program = { i: `${s}`, s, e: s + 60 } as EpgProgram
    guideActions(session).onPressPlayCatchupTV(
      { channel, channels: [channel], categoryIndex: 0, program, programs: [program] },
      'start',
    )
  }
  const pressPreviousChannel = () =>
    createRemoteKeys(session).onKey({ eventType: 'previousChannel', eventKeyAction: 'down' })
  const played = []
  for (const step of [watch('a', 100), watch('b', 300), pressPreviousChannel, pressPreviousChannel])
    played.push(await urlOf(step))
  expect(played).toEqual(['a/index-100', 'b/index-300', 'a/index-100', 'b/index-300'])
  expect(replace).not.toHaveBeenCalled()
})

test('a programme that was started in catch-up while on air can be resumed after its end, but not started again', async () => {
  subscribeToCatchup()
  const now = Date.now() / 1000
  const item = {
    _id: 'a',
    streams: { urls: { standard_url: '/index.m3u8' } },
    interactivetv: { pausetv_enabled: true },
  }
  setNavigationState('Channels', { item, program: { i: 'p', s: now - 60, e: now + 60 } })
  const session = createSession('CatchupTV')
  await startPlayer(session)
  await settle(120_000)
  restartPlayer(session)
  await settle()
  expect(session.store.getState()).toMatchObject({ gate: undefined, stream: { contentType: 'CatchupTV' } })
  await startPlayer(session)
  expect(session.store.getState()).toMatchObject({ gate: 'upsell', stream: undefined })
})

/** Rents the item for the next half hour. */
function rent(item: object, list: string) {
  const rental = { content: item, ppv_start: 1, ppv_end: Date.now() / 1000 + 1800 }
  profileStore.getState().setAllProfiles({ devices: [], payperview: { [list]: [rental] } })
  onTestFinished(() => profileStore.getState().reset())
}
const payperview = { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 3 }] }

test.each([
  [
    'its connection drops',
    (session: Session) => onStreamError(session, { type: 'ERROR - 1002', error: 'HTTP_ERROR', status: 0 }),
  ],
  ['the network is back', restartPlayer],
  [
    'the page over it closes',
    (session: Session) => {
      stopPlayer(session)
      restartPlayer(session)
    },
  ],
])(
  'a film whose rental has expired during playback resumes when %s, but has to be paid for to start again',
  async (_, interrupt) => {
    vi.stubGlobal('fetch', async () => new Response(''))
    onTestFinished(() => void vi.unstubAllGlobals())
    film('a', { _contentType: 'Movies', payperview })
    rent({ _id: 'a' }, 'movies')
    const session = createSession('Movies')
    await startPlayer(session)
    onTitlePlaying(session)
    await settle(3_600_000)
    void interrupt(session)
    await settle(60_000)
    expect(session.store.getState()).toMatchObject({ gate: undefined, error: undefined, stream: { url: '/a.m3u8' } })
    await startPlayer(session)
    expect(session.store.getState()).toMatchObject({ gate: 'payment', stream: undefined })
  },
)

test('a channel whose rental has expired plays until its programme ends', async () => {
  const now = Date.now() / 1000
  const epg = [
    { i: 'film', s: now - 60, e: now + 3600 },
    { i: 'news', s: now + 3600, e: now + 7200 },
  ]
  epgStore.setState({ epgTv: [{ i: 'a', epg }] as never })
  onTestFinished(() => epgStore.getState().reset())
  rent({ _id: 'a' }, 'channels')
  const { session } = await openChannels({ _contentType: 'Channels', payperview })
  await settle(3_000_000)
  restartPlayer(session)
  await settle(1000)
  expect(session.store.getState()).toMatchObject({ gate: undefined, stream: { url: '/a.m3u8' } })
  await settle(600_000)
  expect(session.store.getState()).toMatchObject({ gate: 'payment', stream: undefined })
})

test('a panel that is opened while zapping stays open', async () => {
  const { session, press } = await openChannels()
  press('right')
  press('captions')
  await settle(1000)
  expect(session.store.getState()).toMatchObject({ panel: 'settings', stream: { url: '/b.m3u8' } })
})

test.each([
  ['is retried', true, undefined],
  ['stays failed', false, { type: 'ERROR - 1001' }],
])('a failed channel %s if the IP address of the device has changed: %s', async (_, isNew, error) => {
  const { session } = await openChannels()
  refreshIpAddress.mockResolvedValueOnce(isNew)
  void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS' })
  await settle()
  const state = session.store.getState()
  if (error) expect(state.error).toMatchObject(error)
  else expect(state).toMatchObject({ error: undefined, stream: { url: '/a.m3u8' } })
})

const openFilm = async () => {
  const session = createSession('Movies')
  film('a')
  await startPlayer(session)
  return { session }
}
const masterPlaylist = '#EXTM3U\n#EXT-X-STREAM-INF:NAME="HD 1"\nhd.m3u8\n'

test.each<[what: string, isStarted: boolean, missing?: string, open?: typeof openFilm, then?: (to: Session) => void]>([
  ['channel that is available again', true],
  ['channel that stays unavailable', false, '/a.m3u8'],
  ['channel with nothing but its master playlist', false, '/hd.m3u8'],
  ['channel behind a dialog', true, '', openChannels, () => onTestFinished(suspendAutoHide())],
  ['channel that the viewer has paused', false, '', openChannels, pauseVideo],
  ['channel that the viewer has left', false, '', openChannels, stopPlayer],
  ['film that has never played', true, '', openFilm],
])('after a failure, a %s restarts automatically: %s', async (_, isStarted, missing, open = openChannels, then) => {
  const fetchMock = vi.fn(async (address: string) => {
    const { href, pathname } = new URL(address, 'http://host.test')
    const response = new Response(pathname === '/a.m3u8' ? masterPlaylist : '', {
      status: pathname === missing ? 404 : 200,
    })
    return Object.defineProperty(response, 'url', { value: href })
  })
  vi.stubGlobal('fetch', fetchMock)
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session } = await open()
  const { playback } = session
  void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404', status: 404 })
  then?.(session)
  await settle(2500)
  expect(fetchMock).not.toHaveBeenCalled()
  await settle(10 * 60_000)
  expect(session.playback !== undefined && session.playback !== playback).toBe(isStarted)
  // The ad is still due, as nothing has played yet.
  if (isStarted) expect(session.store.getState().stream?.vast).toBe('')
  const playlistRequests = fetchMock.mock.calls.filter(([address]) => address === '/a.m3u8').length
  expect(playlistRequests).toBeLessThan(45)
  if (missing) expect(playlistRequests).toBeGreaterThan(15)
})

test('a title gets its ad at each start until it has played, and not when it restarts after that', async () => {
  const { session } = await openFilm()
  const adOf = () => session.store.getState().stream?.vast
  const restart = async () => {
    restartPlayer(session)
    await settle()
    return adOf()
  }
  expect([adOf(), await restart()]).toEqual(['', ''])
  onTitlePlaying(session)
  expect(await restart()).toBeUndefined()
  // Another page covers the player.
  stopPlayer(session)
  expect(await restart()).toBeUndefined()
  film('b')
  await startPlayer(session)
  expect(adOf()).toBe('')
  stopPlayer(session)
})

test('a film that fails after its ad is retried without one', async () => {
  const { session } = await openFilm()
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  handleEngineEvents(session, { addEventListener, removeEventListener } as unknown as PlayerHandle)
  emit('adevent', { subType: 'adend', ad: {} })
  restartPlayer(session)
  await settle()
  expect(session.store.getState().stream).toMatchObject({ url: '/a.m3u8', vast: undefined })
  stopPlayer(session)
})

test('a film that is retried after a failure is reported as a single viewing', async () => {
  const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
  const { session } = await openFilm()
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  const handle = { addEventListener, removeEventListener, currentTime: 0, duration: 6000 }
  handleEngineEvents(session, handle as unknown as PlayerHandle)
  for (const position of [15, 30]) {
    emit('sourcechange', {})
    emit('playing', {})
    await settle(15_000)
    handle.currentTime = position
    emit('timeupdate', { currentTime: position })
    restartPlayer(session)
    await settle()
  }
  film('next')
  await startPlayer(session)
  expect(sendReport.mock.calls).toMatchObject([['watched', { duration: 30, content: { id: 'a' } }]])
  stopPlayer(session)
})

test('a film whose connection was lost resumes at its position when its server responds again', async () => {
  let isSilent = true
  vi.stubGlobal('fetch', async () => (isSilent ? Promise.reject(new TypeError('No connection')) : new Response('')))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session } = await openFilm()
  onTitlePlaying(session)
  void onStreamError(session, { type: 'ERROR - 1002', error: 'HTTP_ERROR', status: 0 })
  await settle(60_000)
  expect(session.store.getState().error).toBeDefined()
  isSilent = false
  await settle(60_000)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { url: '/a.m3u8' } })
  stopPlayer(session)
})

test.each([
  ['without a response from its licence server', true, 0],
  ['because its licence server is down', true, 503],
  ['because its licence is refused', false, 403],
  ["because the device can't decode it", false, undefined],
])('before its first frame, a film that fails %s is retried: %s', async (_, isRetried, status) => {
  vi.stubGlobal('fetch', async () => new Response(''))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session } = await openFilm()
  void onStreamError(session, { type: 'ERROR - 6007', error: 'LICENSE_REQUEST_FAILED', status })
  await settle(60_000)
  expect(session.store.getState().error === undefined).toBe(isRetried)
  stopPlayer(session)
})

test.each([
  ['a stream', 404, 404],
  ['a stream', 410, 410],
  ['a plain file, whose error has no status,', 404, undefined],
])('%s that its host lacks for some seconds (%d) begins automatically', async (_, hostStatus, status) => {
  let isMissing = true
  vi.stubGlobal('fetch', async () => new Response('', { status: isMissing ? hostStatus : 200 }))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session } = await openFilm()
  void onStreamError(session, { type: 'ERROR - 1001', error: 'FAILED', status })
  await settle(20_000)
  expect(session.store.getState()).toMatchObject({ error: { error: 'FAILED' } })
  isMissing = false
  await settle(30_000)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { url: '/a.m3u8' } })
  stopPlayer(session)
})

test('seeking in a film that has failed restarts it at the new position', async () => {
  const { session } = await openFilm()
  session.playerHandle.current = { currentTime: 1200, duration: 6000, pause() {} } as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  showError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404', status: 404 })
  seekBy(session, 60)
  await settle(PLAYER_AUTO_RESUME_TIMEOUT_MS)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { progress: 1260 } })
})

test('a channel whose playlist has ended resumes when its encoder continues the playlist', async () => {
  let playlist = '#EXTM3U\n#EXTINF:6,\na.ts\n#EXT-X-ENDLIST\n'
  vi.stubGlobal('fetch', async () => new Response(playlist))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session } = await openChannels()
  onEnd(session)
  await settle(60_000)
  expect(session.store.getState()).toMatchObject({ error: { error: 'NO_STREAM' }, stream: undefined })
  playlist = playlist.replace('#EXT-X-ENDLIST\n', '')
  await settle(60_000)
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { url: '/a.m3u8' } })
})

test('with a fast clock, a channel that can be paused falls back to its live stream, and retries only that', async () => {
  const now = new Date(2027, 0, 1, 19).getTime() / 1000
  vi.setSystemTime(now * 1000)
  appStore.setState({ product: { services: { catchuptv: true } } })
  const epg = [0, 1800, 3600].map(from => ({ i: `${from}`, s: now - 60 + from, e: now + 1740 + from }))
  epgStore.setState({ epgTv: [{ i: 'a', epg }], epgLoadedDate: guideDayKey() })
  const fetchMock = vi.fn(async (_: string) => new Response('', { status: 404 }))
  vi.stubGlobal('fetch', fetchMock)
  onTestFinished(() => {
    vi.unstubAllGlobals()
    appStore.setState({ product: null })
  })
  const urls = { standard_url: '/a/index.m3u8' }
  const { session } = await openChannels({ interactivetv: { pausetv_enabled: true }, streams: { urls } })
  const fail = () => onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404', status: 404 })
  const { store } = session
  expect(store.getState().stream?.url).toBe(`/a/index-${now - 60}-now.m3u8`)
  expect(playerStore.getState().seekingEnabled).toBe(true)
  await fail()
  expect(store.getState()).toMatchObject({ error: undefined, stream: { url: '/a/index.m3u8' } })
  const { playback } = session
  // The next programme is played live, too.
  await settle(1_800_000)
  expect(session.playback).toBe(playback)
  expect(store.getState().title?.program?.i).toBe('1800')
  expect(playerStore.getState().seekingEnabled).toBe(false)

  await fail()
  expect(store.getState()).toMatchObject({ error: { error: 'BAD_HTTP_STATUS 404' }, stream: undefined })
  await settle(10_000)
  expect(fetchMock).toHaveBeenCalledWith('/a/index.m3u8', expect.anything())
  stopPlayer(session)
})

test.each([0, 503])('a channel can still be paused after the status %d at its start', async status => {
  const now = new Date(2027, 0, 1, 19).getTime() / 1000
  vi.setSystemTime(now * 1000)
  appStore.setState({ product: { services: { catchuptv: true } } })
  epgStore.setState({
    epgTv: [{ i: 'a', epg: [{ i: 'p', s: now - 60, e: now + 7200 }] }],
    epgLoadedDate: guideDayKey(),
  })
  vi.stubGlobal('fetch', async () => new Response(''))
  onTestFinished(() => {
    vi.unstubAllGlobals()
    appStore.setState({ product: null })
  })
  const urls = { standard_url: '/a/index.m3u8' }
  const { session } = await openChannels({ interactivetv: { pausetv_enabled: true }, streams: { urls } })
  const urlNow = () => session.store.getState().stream?.url
  const drop = () => onStreamError(session, { type: 'ERROR - 1002', error: 'FAILED', status })
  await drop()
  await settle(10_000)
  expect([urlNow(), playerStore.getState().seekingEnabled]).toEqual([`/a/index-${now - 60}-now.m3u8`, true])
  // The second failure leads to the plain live stream.
  await drop()
  expect([urlNow(), playerStore.getState().seekingEnabled]).toEqual(['/a/index.m3u8', false])
  // The ad is still due, as nothing has played yet.
  expect(session.store.getState().stream?.vast).toBe('')
  stopPlayer(session)
})

test('a film without a stream is reported once', async () => {
  const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
  const session = createSession('Movies')
  film('empty', { streams: {} })
  await startPlayer(session)
  expect(session.store.getState().error?.error).toBe('NO_STREAM')
  const report = expect.objectContaining({
    content: expect.objectContaining({ id: 'empty' }),
    error: 'error - 0 - NO_STREAM',
  })
  expect(sendReport.mock.calls).toEqual([['error', report]])
})

test('the keys that change the channel close an open list, but the arrow keys move in it', async () => {
  const { session, press } = await openChannels()
  for (const [key, panel, shown] of [
    ['right', 'channels', { panel: 'channels' }],
    ['channelUp', 'channels', { panel: undefined, zapperIndex: 1 }],
    ['3', 'settings', { panel: undefined, osdNumber: 3 }],
    ['4', 'parental', { panel: 'parental', osdNumber: 3 }],
    ['channelList', 'settings', { panel: 'channels' }],
  ] as const) {
    session.store.setState({ panel })
    press(key)
    expect(session.store.getState()).toMatchObject(shown)
  }
})

test.each([
  ['Shorts', 'miniList', true],
  ['Series', 'miniList', false],
  ['Series', 'settings', true],
] as const)('the rewind key works behind a panel: %s with %s resumes afterwards: %s', async (type, panel, playsOn) => {
  const season = { episodes: [{ _id: 'a', streams: { url: '/a' } }] }
  const item = { _id: 'a', streams: { url: '/a' }, seasons: [season] }
  setNavigationState(type, { item, itemList: [item], itemIndex: 0, season, subItem: season.episodes[0] } as never)
  const session = createSession(type)
  await startPlayer(session)
  const play = vi.fn()
  const handle = { currentTime: 100, duration: 200, play, pause() {}, getTextTracks: () => [] }
  session.playerHandle.current = handle as unknown as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  openPanel(session, panel)
  createRemoteKeys(session).onKey({ eventType: 'rewind', eventKeyAction: 'down' })
  expect(playerStore.getState().seekPosition).toBe(40)
  await settle(2000)
  expect(play).toHaveBeenCalledTimes(playsOn ? 1 : 0)
  expect(session.store.getState().panel).toBe(panel)
})

test('an open panel stays open when the next short starts, unless that needs the parental code', async () => {
  const itemList = ['a', 'b', 'c'].map(_id => ({
    _id,
    streams: { url: `/${_id}` },
    parental: { enabled: _id === 'c' },
  }))
  setNavigationState('Shorts', { item: itemList[0], itemList, itemIndex: 0 })
  const session = createSession('Shorts')
  await startPlayer(session)
  openPanel(session, 'miniList')
  for (const [url, panel] of [
    ['/b', 'miniList'],
    [undefined, 'parental'],
  ]) {
    onEnd(session)
    await settle()
    expect(session.store.getState().stream?.url).toBe(url)
    expect(session.store.getState().panel).toBe(panel)
  }
})

test('on a channel that stays locked, Back hides the controls, and the arrow keys zap', async () => {
  const leave = vi.spyOn(Navigation, 'goHome').mockImplementation(() => {})
  const { session, press } = await openChannels({ parental: { enabled: true } })
  closePanel(session)
  onBackKey(session)
  expect(leave).not.toHaveBeenCalled()
  press('right')
  expect(session.store.getState()).toMatchObject({ gate: 'lock', zapperIndex: 1 })
  expect([cancelChannelChoice(session), cancelChannelChoice(session)]).toEqual([true, false])
  expect(session.store.getState().zapperIndex).toBeUndefined()
  onBackKey(session)
  expect(leave).toHaveBeenCalledOnce()
})

test('a channel that plays past midnight gets the programmes of the new day, with their locks', async () => {
  const midnight = new Date(2027, 0, 1).getTime() / 1000
  vi.setSystemTime((midnight - 60) * 1000)
  const guide = (p: string, s: number) => [{ i: 'a', epg: [{ i: p, p, s, e: s + 3600 }] }]
  appStore.setState({ application: { settings: { agerating: { ratings: [{ name: 'R', type: 'Teens 13+' }] } } } })
  profileStore.setState({ currentProfile: { parental: { index: 0 } } })
  epgStore.setState({ epgTv: guide('G', midnight - 3600), epgLoadedDate: guideDayKey() })
  refreshTodaysGuideWhenDue.mockImplementation(async () => {
    if (isGuideOld()) epgStore.setState({ epgTv: guide('R', midnight), epgLoadedDate: guideDayKey() })
    return true
  })
  const { session } = await openChannels()
  expect(session.store.getState().gate).toBeUndefined()
  await settle(61_000)
  const { gate, title } = session.store.getState()
  expect([gate, title?.program?.i]).toEqual(['lock', 'R'])
  profileStore.setState({ currentProfile: {} })
})

test("a channel's current programme follows the playback position after a pause, and otherwise the clock", async () => {
  const start = new Date(2027, 0, 1, 19).getTime() / 1000
  vi.setSystemTime((start + 3540) * 1000)
  appStore.setState({ product: { services: { catchuptv: true } } })
  const ends = [0, 3600, 3900, 7200]
  const epg = ends.slice(1).map((end, index) => ({ i: `${index}`, s: start + ends[index]!, e: start + end }))
  epgStore.setState({ epgTv: [{ i: 'a', epg }], epgLoadedDate: guideDayKey() })
  const shown = ({ store }: Session) => store.getState().title?.program?.i

  const { session } = await openChannels({ interactivetv: { pausetv_enabled: true } })
  let frameTime = start + 2940
  session.playerHandle.current = {
    get currentTime() {
      return frameTime - Number(contentStore.getState().channelNav.program?.s)
    },
    pause() {},
    play() {},
  } as unknown as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  playerStore.setState({ liveEdgeSec: 3540 })
  seekBy(session, -10)
  playerStore.setState({ seekPosition: null })
  await settle(600_000)
  expect(shown(session)).toBe('0')
  frameTime = start + 3600
  await settle(60_000)
  expect(shown(session)).toBe('1')
  // The viewer can seek back into the previous programme, but not before the one during which the channel was started.
  seekBy(session, -600)
  expect(playerStore.getState().seekPosition).toBe(-600)
  seekBy(session, -4000)
  expect(playerStore.getState().seekPosition).toBe(-3600)
  playerStore.setState({ seekPosition: null })

  vi.setSystemTime((start + 3540) * 1000)
  await startPlayer(session)
  await settle(61_000)
  expect(shown(session)).toBe('1')
  stopPlayer(session)
  playerStore.setState({ liveEdgeSec: null })
  appStore.setState({ product: null })
})

test("the endless programme of a channel without a guide doesn't reload the guide", async () => {
  refreshTodaysGuideWhenDue.mockClear()
  const s = Date.now() / 1000 - 60
  const always = { i: 'always', s, e: s + 60 * 365 * 86_400 }
  epgStore.setState({ epgTv: [{ i: 'a', epg: [always] }], epgLoadedDate: guideDayKey() })
  const { session } = await openChannels()
  await settle(60_000)
  expect(session.store.getState().title?.program?.i).toBe('always')
  expect(refreshTodaysGuideWhenDue).not.toHaveBeenCalled()
})

test('a channel that can be paused gets a new stream after some hours, soon after the end of a programme', async () => {
  const start = new Date(2027, 0, 1, 8).getTime() / 1000
  vi.setSystemTime(start * 1000)
  appStore.setState({ product: { services: { catchuptv: true } } })
  const epg = Array.from({ length: 8 }, (_, hour) => ({
    i: `${hour}`,
    s: start + hour * 3600,
    e: start + (hour + 1) * 3600,
  }))
  epgStore.setState({ epgTv: [{ i: 'a', epg }], epgLoadedDate: guideDayKey() })
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0.5)
  onTestFinished(() => chance.mockRestore())
  const { session } = await openChannels({ interactivetv: { pausetv_enabled: true } })
  const first = session.playback
  await settle(5 * 3600_000 + 1000)
  expect(session.store.getState().title?.program?.i).toBe('5')
  // The new stream starts after a random delay.
  expect(session.playback).toBe(first)
  await settle(600_000)
  expect(session.playback).not.toBe(first)
  expect(session.store.getState().title?.program?.i).toBe('5')
  stopPlayer(session)
  appStore.setState({ product: null })
})

/** Changes the time without running any timers, as on a device that sleeps. */
const sleepUntil = (seconds: number) => vi.setSystemTime(seconds * 1000)

/**
 * A channel that can be paused, at 19:10: "G" is on until 20:00, then `next` until midnight. "R" needs the parental
 * code.
 */
async function openEvening(next?: string) {
  const seven = new Date(2027, 0, 1, 19).getTime() / 1000
  sleepUntil(seven + 600)
  appStore.setState({
    application: { settings: { agerating: { ratings: [{ name: 'R', type: 'Teens 13+' }] } } },
    product: { services: { catchuptv: true } },
  })
  profileStore.setState({ currentProfile: { parental: { index: 0 } } })
  const setGuide = (...programs: (readonly [p: string, from: number, to: number])[]) => {
    const epg = programs.map(([p, from, to]) => ({ i: p, p, s: seven + from * 3600, e: seven + to * 3600 }))
    epgStore.setState({ epgTv: [{ i: 'a', epg }], epgLoadedDate: guideDayKey() })
  }
  setGuide(['G', 0, 1], ...(next ? [[next, 1, 5] as const] : []))
  const { session } = await openChannels({ interactivetv: { pausetv_enabled: true } })
  const handle = { currentTime: 600, paused: true, play: vi.fn(), pause() {} }
  session.playerHandle.current = handle as unknown as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  onTitlePlaying(session)
  onTestFinished(() => {
    stopPlayer(session)
    playerStore.setState({ liveEdgeSec: null })
    profileStore.setState({ currentProfile: {} })
    appStore.setState({ product: null })
  })
  const shown = () => {
    const { gate, title } = session.store.getState()
    return [title?.program?.i, gate]
  }
  return { session, seven, setGuide, handle, shown }
}

test('a device that wakes up in a locked programme asks for the parental code', async () => {
  const { session, seven, shown } = await openEvening('R')
  sleepUntil(seven + 2 * 3600)
  onMinuteTick(session)
  await settle(100)
  expect(shown()).toEqual(['R', 'lock'])
})

test.each([
  ['continues with the next programme of that evening', 'next', 'next', false],
  ['restarts live if the next programme was locked', 'R', 'today', true],
  ['restarts live if the guide no longer has the next programme', undefined, 'today', true],
])('a channel that was paused until the next day %s', async (_, next, expected, isNew) => {
  const { session, seven, setGuide, handle, shown } = await openEvening(next)
  const { playback } = session
  playerStore.setState({ liveEdgeSec: 600 })
  session.playback!.hasLeftLiveEdge = true
  pauseVideo(session)
  sleepUntil(seven + 14 * 3600)
  setGuide(['today', 5, 29])
  onMinuteTick(session)
  await settle(10_000)
  expect([session.playback === playback, ...shown()]).toEqual([true, 'G', undefined])
  playVideo(session)
  handle.currentTime = 3600
  await settle(3000)
  expect([session.playback !== playback, ...shown()]).toEqual([isNew, expected, undefined])
})

test.each([
  ['leads to the next programme', 'next', false],
  ['restarts live if the next programme is locked', 'R', true],
])('behind the live edge, skipping to the end of a past programme %s', async (_, next, isNew) => {
  const { session, seven, setGuide, handle, shown } = await openEvening(next)
  setGuide(['G', 0, 1], [next, 1, 2], ['today', 2, 5])
  const emit = connectEvents(session, handle)
  const { playback } = session
  session.playback!.hasLeftLiveEdge = true
  // Since the end of the programme, the live edge has stayed there.
  playerStore.setState({ liveEdgeSec: 3605 })
  sleepUntil(seven + 2.2 * 3600)
  onMinuteTick(session)
  handle.currentTime = 3599
  emit('playing', {})
  handle.currentTime = 3601
  await settle(5000)
  expect([session.playback !== playback, ...shown()]).toEqual([isNew, isNew ? 'today' : next, undefined])
})

test.each([
  ['soon after the end of its programme resumes at its position', 1.5, false, false],
  ['long after that end restarts live', 4, false, true],
  ['long after that end, if paused by the viewer, resumes at its position', 4, true, false],
])('a television that is switched on again %s', async (_, hours, pauses, isNew) => {
  const { session, seven, handle } = await openEvening()
  const { playback } = session
  if (pauses) pauseVideo(session)
  sleepUntil(seven + hours * 3600)
  onAppStateChange(session, 'active')
  await settle()
  expect(session.playback !== playback).toBe(isNew)
  expect(handle.play).toHaveBeenCalledTimes(isNew ? 0 : 1)
})

test.each([
  ['an outage', 'behind the live edge', 'the position', true, (session: Session) => fail(session)],
  ['another page', 'behind the live edge', 'the position', true, stopPlayer],
  ['an outage', 'at the live edge', 'the live edge', false, (session: Session) => fail(session)],
])('after %s, a channel that was watched %s continues at %s', async (_, __, ___, isBehind, interrupt) => {
  const { session, seven, handle, shown } = await openEvening('next')
  playerStore.setState({ liveEdgeSec: 600 })
  session.playback!.hasLeftLiveEdge = isBehind
  handle.currentTime = isBehind ? 300 : 600
  interrupt(session)
  // The engine has no source any more, and the next programme has begun.
  handle.currentTime = 0
  sleepUntil(seven + 3610)
  for (const attempt of [1, 2]) {
    restartPlayer(session)
    await settle()
    expect([shown()[0], session.store.getState().stream?.progress]).toEqual(isBehind ? ['G', 300] : ['next', undefined])
    // The playlists answer again before the segments do.
    if (attempt === 1) await onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 404', status: 404 })
  }
})

/** Returns a function that emits the engine's events. */
function connectEvents(session: Session, handle: object) {
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  handleEngineEvents(
    session,
    Object.assign(handle, { addEventListener, removeEventListener }) as unknown as PlayerHandle,
  )
  return emit
}

test('a viewer who has returned to the live edge of a channel is live after an outage', async () => {
  const { session, handle } = await openEvening('next')
  const emit = connectEvents(session, handle)
  playerStore.setState({ liveEdgeSec: 600 })
  session.playback!.hasLeftLiveEdge = true
  handle.currentTime = 597
  emit('playing', {})
  fail(session)
  restartPlayer(session)
  await settle()
  expect(session.store.getState().stream?.progress).toBeUndefined()
})

test.each([
  ['whose older part is missing continues live after some retries', 404, 5, true],
  ['keeps its position during an outage of some minutes', 503, 3, false],
  ['whose older part never comes back after an outage continues live', 503, 15, true],
])('behind the live edge, a channel %s', async (_, status, minutes, endsLive) => {
  vi.stubGlobal('fetch', async () => new Response(''))
  onTestFinished(() => void vi.unstubAllGlobals())
  const { session, handle } = await openEvening('next')
  playerStore.setState({ liveEdgeSec: 600 })
  session.playback!.hasLeftLiveEdge = true
  handle.currentTime = 300
  const failStream = () =>
    void onStreamError(session, { type: 'ERROR - 1001', error: `BAD_HTTP_STATUS ${status}`, status })
  const positions: unknown[] = []
  const stop = session.store.subscribe(({ stream }, before) => {
    if (!stream || stream === before.stream) return
    positions.push(stream.progress)
    // The last segment before the lost part still plays.
    setTimeout(() => {
      session.store.setState({ isPlayerReady: true })
      onTitlePlaying(session)
    }, 100)
    if (stream.progress !== undefined) setTimeout(failStream, 3000)
  })
  onTestFinished(stop)
  failStream()
  await settle(minutes * 60_000)
  expect(positions.at(-1)).toBe(endsLive ? undefined : 300)
})

const fail = (session: Session) =>
  showError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 503', status: 503 })

test.each([1.5, 14])('on a television that is switched on after %d hours, a press of Pause lasts', async hours => {
  const { session, seven } = await openEvening()
  sleepUntil(seven + hours * 3600)
  onAppStateChange(session, 'active')
  pauseVideo(session)
  await settle()
  expect(playerStore.getState().pausedIntentionally).toBe(true)
})

test('a channel that was paused overnight on a phone restarts live each morning, and waits for Play', async () => {
  build.isTV = false
  onTestFinished(() => void Object.assign(build, { isTV: true }))
  const { session, seven, setGuide, handle } = await openEvening()
  for (const hours of [1.5, 14, 38]) {
    const { playback } = session
    sleepUntil(seven + hours * 3600)
    setGuide(['G', hours - 1, hours + 1])
    onAppStateChange(session, 'active')
    await settle()
    expect(session.playback !== playback).toBe(hours > 2)
    expect(playerStore.getState().pausedIntentionally).toBe(hours > 2)
    expect(session.store.getState().stream?.url).toContain('/a')
    // Simulates the first frame of the new start.
    session.store.setState({ isPlayerReady: true })
  }
  expect(handle.play).not.toHaveBeenCalled()
})

test('a press of Play in the morning is not undone when the guide of the day loads late', async () => {
  build.isTV = false
  onTestFinished(() => void Object.assign(build, { isTV: true }))
  const { session, seven, handle } = await openEvening()
  let resolveGuide = (_: boolean) => {}
  refreshTodaysGuideWhenDue.mockImplementationOnce(() => new Promise(resolve => (resolveGuide = resolve)))
  const { playback } = session
  sleepUntil(seven + 14 * 3600)
  onAppStateChange(session, 'active')
  playVideo(session)
  handle.paused = false
  resolveGuide(true)
  await settle()
  expect(session.playback).not.toBe(playback)
  expect(playerStore.getState().pausedIntentionally).toBe(false)
})

test.each([
  ['resumes after a phone call', 180, 1],
  ['stays paused after a longer absence', 1800, 0],
])("a channel that can't be paused, on a phone that showed another application, %s", async (_, seconds, plays) => {
  build.isTV = false
  onTestFinished(() => void Object.assign(build, { isTV: true }))
  const { session, seven, handle } = await openEvening()
  playerStore.setState({ seekingEnabled: false })
  build.isWebBased = true
  onAppStateChange(session, 'background')
  build.isWebBased = false
  sleepUntil(seven + 600 + seconds)
  onAppStateChange(session, 'active')
  await settle()
  expect(handle.play).toHaveBeenCalledTimes(plays)
})

test('a channel that the viewer has paused on a phone restarts live after a night, and waits for Play', async () => {
  Object.assign(build, { isTV: false, isPhone: true })
  onTestFinished(() => void Object.assign(build, { isTV: true, isPhone: false }))
  const { session, seven, handle } = await openEvening()
  const { playback } = session
  pauseVideo(session)
  sleepUntil(seven + 14 * 3600)
  onAppStateChange(session, 'active')
  await settle()
  expect(session.playback).not.toBe(playback)
  expect(playerStore.getState().pausedIntentionally).toBe(true)
  expect(handle.play).not.toHaveBeenCalled()
})

test("after a night, a channel that can't be paused restarts live, even if its title already names the current programme", async () => {
  const { session, seven, setGuide, handle } = await openEvening()
  playerStore.setState({ seekingEnabled: false })
  // Simulates a web-based television: a native one would close the player in the background.
  build.isWebBased = true
  onAppStateChange(session, 'background')
  build.isWebBased = false
  sleepUntil(seven + 14 * 3600)
  setGuide(['today', 5, 29])
  onMinuteTick(session)
  await settle(100)
  expect(session.store.getState().title?.program?.i).toBe('today')
  playerStore.setState({ seekingEnabled: false })
  const { playback } = session
  onAppStateChange(session, 'active')
  await settle()
  expect(session.playback).not.toBe(playback)
  expect(handle.play).not.toHaveBeenCalled()
})

test('a viewer who is hours behind the live edge keeps the position after a moment in another application', async () => {
  const { session, seven, handle } = await openEvening()
  const { playback } = session
  sleepUntil(seven + 4 * 3600)
  // Simulates a web-based television: a native one would close the player in the background.
  build.isWebBased = true
  onAppStateChange(session, 'background')
  build.isWebBased = false
  sleepUntil(seven + 4 * 3600 + 10)
  onAppStateChange(session, 'active')
  await settle()
  expect(session.playback).toBe(playback)
  expect(handle.play).toHaveBeenCalledTimes(1)
})

test('switching a television on restarts the sleep timer', async () => {
  appStore.getState().setApplication({ settings: { sleep_mode_setting: 90 } })
  const { session } = await openFilm()
  restartSleepTimer(session)
  await settle(89 * 60_000)
  onAppStateChange(session, 'active')
  await settle(89 * 60_000)
  expect(session.store.getState().showsSleepPrompt).toBeFalsy()
  await settle(60_000)
  expect(session.store.getState().showsSleepPrompt).toBe(true)
})

test.each([
  ['gets a newly signed URL', 13, { error: undefined, stream: { url: '/a.m3u8', progress: 2400 } }],
  ['stays failed', 1, { error: { error: 'BAD_HTTP_STATUS 403' } }],
])('a film that fails after a pause %s: %d hours', async (_, hours, state) => {
  const { session } = await openFilm()
  session.playerHandle.current = { currentTime: 2400, duration: 6000 } as PlayerHandle
  onTitlePlaying(session)
  sleepUntil(Date.now() / 1000 + hours * 3600)
  void onStreamError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS 403', status: 403 })
  await settle()
  expect(session.store.getState()).toMatchObject(state)
})

test('a list that is opened before the stream is known keeps the episode paused until the list is closed', async () => {
  const season = { episodes: [{ _id: 'a1', streams: { url: '/a1' } }] }
  setNavigationState('Series', { item: { _id: 'a', seasons: [season] }, season, subItem: season.episodes[0] } as never)
  const session = createSession('Series')
  const starting = startPlayer(session)
  openPanel(session, 'miniList')
  expect(playerStore.getState().pausedIntentionally).toBe(true)
  closePanel(session)
  await starting
  expect(session.store.getState().stream?.url).toBe('/a1')
  expect(playerStore.getState().pausedIntentionally).toBe(false)
  // An episode that has failed meanwhile is retried.
  openPanel(session, 'miniList')
  showError(session, { type: 'ERROR - 1002', error: 'HTTP_ERROR', status: 0 })
  closePanel(session)
  await settle()
  expect(session.store.getState()).toMatchObject({ error: undefined, stream: { url: '/a1' } })
})

test("in a phone's browser the controls never hide, so Back leaves a paused film immediately", async () => {
  const leave = vi.spyOn(Navigation, 'goHome').mockImplementation(() => {})
  const session = createSession('Movies')
  film('paused')
  await startPlayer(session)
  session.store.setState({ isPlayerReady: true })
  build.isPWA = true
  pauseVideo(session)
  onBackKey(session)
  build.isPWA = false
  expect(leave).toHaveBeenCalledOnce()
})

test('in a browser, Page down scrolls the channel list instead of changing the channel', async () => {
  const { session, press } = await openChannels()
  session.store.setState({ panel: 'channels' })
  build.isWeb = true
  press('channelDown')
  build.isWeb = false
  expect(session.store.getState().panel).toBe('channels')
})

test.each([
  ['7', 7, '/b.m3u8'],
  ['0', '', '/a.m3u8'],
  ['0', null, '/a.m3u8'],
])('typing %s, when a channel has the number %j, plays %s', async (digit, number, url) => {
  const closed = { _id: 'closed', number: 7 }
  setCategories('Channels', [{ items: [closed] }])
  const { session, press, itemList } = await openChannels()
  Object.assign(itemList[1]!, { number })
  setCategories('Channels', [{ items: itemList }])
  press(digit)
  await settle(2000)
  expect(session.store.getState().stream?.url).toBe(url)
})

test('choosing the channel that is already playing restarts it only if the viewer may be behind the live edge', async () => {
  const { session, itemList: channels } = await openChannels()
  const choose = (index: number) => {
    session.store.setState({ isPlayerReady: true, panel: 'channels' })
    const { playback } = session
    guideActions(session).onPressPlay({ channel: channels[index]!, channels, categoryIndex: 2 })
    expect(session.store.getState().panel).toBeUndefined()
    return session.playback !== playback
  }
  expect(choose(0)).toBe(false)
  // After a return to this player, zapping continues in the category that was chosen last.
  session.viewing.restoreNavState?.()
  expect(contentStore.getState().channelNav.categoryIndex).toBe(2)
  playerStore.setState({ seekingEnabled: true })
  expect(choose(0)).toBe(true)
  expect(choose(1)).toBe(true)
  session.store.setState({ error: { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS' } })
  expect(choose(1)).toBe(true)
})

test.each([
  ['Channels', 'left', 59_999, []],
  ['Channels', 'left', 60_000, ['taste']],
  ['Shorts', 'left', 1000, ['progress', 'taste']],
  ['Shorts', 'skipped', 1999, []],
  ['Shorts', 'skipped', 2000, ['progress', 'taste']],
] as const)('a title of %s that is %s after %d ms saves %j', async (type, how, ms, expected) => {
  const itemList = ['/a', '/b'].map(url => ({ _id: url, streams: { url, urls: { standard_url: url } } }))
  setNavigationState(type, { item: itemList[0], itemList, itemIndex: 0 })
  const session = createSession(type)
  await startPlayer(session)
  session.playerHandle.current = { currentTime: 1, duration: 100 } as PlayerHandle
  onTitlePlaying(session)
  await settle(ms)
  written.length = 0
  if (how === 'left') stopPlayer(session)
  else playNeighbour(session, 1)
  expect(written).toEqual(expected)
})

test('the position of a paused film is saved once, because another device may save a newer one', async () => {
  const session = createSession('Movies')
  film('paused')
  await startPlayer(session)
  const handle = { currentTime: 2400, duration: 6000 } as PlayerHandle
  session.playerHandle.current = handle
  onTitlePlaying(session)
  written.length = 0
  saveProgress(session)
  saveProgress(session)
  expect(written).toEqual(['progress'])
  handle.currentTime = 3000
  saveProgress(session)
  stopPlayer(session)
  expect(written).toEqual(['progress', 'progress', 'taste'])
})

test.each<[string, (session: Session) => void]>([
  ['paused', onPlayPause],
  ['left', stopPlayer],
  ['hidden', session => onAppStateChange(session, 'background')],
])('the position of a film that is %s is sent to the service immediately', async (_, stop) => {
  const session = createSession('Movies')
  film('stopped')
  await startPlayer(session)
  session.playerHandle.current = {
    currentTime: 2400,
    duration: 6000,
    paused: false,
    pause() {},
    castingStatus() {},
  } as never
  onTitlePlaying(session)
  written.length = 0
  flushPlaybackPosition.mockImplementation(() => written.push('sent'))
  onTestFinished(() => void flushPlaybackPosition.mockReset())
  stop(session)
  expect(written.slice(0, 2)).toEqual(['progress', 'sent'])
})

test('a film that fails near its end restarts at that position, even after several failures', async () => {
  const session = createSession('Movies')
  film('broken')
  await startPlayer(session)
  session.playerHandle.current = { currentTime: 5900, duration: 6000 } as PlayerHandle
  onTitlePlaying(session)
  for (const _ of 'ab') {
    showError(session, { type: 'ERROR - 1001', error: 'BAD_HTTP_STATUS' })
    playVideo(session)
    await settle()
    expect(session.store.getState().stream?.progress).toBe(5900)
  }
  film('next')
  switchTitle(session, () => {})
  await settle()
  expect(session.store.getState().stream?.progress).toBe(0)
})

test.each([
  ['restarts from the beginning if it has not played', false, 0],
  ['resumes at its position if it has played', true, 2400],
])('a film that was started from the beginning and fails %s', async (_, hasPlayed, progress) => {
  watchingStatus.mockReturnValue({ progress: { position: 2400, duration: 6000 } })
  onTestFinished(() => void watchingStatus.mockReset())
  const session = createSession('Movies')
  film('broken')
  await startPlayer(session, true)
  if (hasPlayed) onTitlePlaying(session)
  showError(session, { type: 'ERROR - 1002', error: 'HTTP_ERROR', status: 0 })
  playVideo(session)
  await settle()
  expect(session.store.getState().stream?.progress).toBe(progress)
})

test('Next on the last short leaves the player, and does nothing on a trailer', () => {
  const goBack = vi.spyOn(Navigation, 'goHome').mockImplementation(() => {})
  const itemList = [{ _id: 'a' }]
  setNavigationState('Shorts', { item: itemList[0], itemList, itemIndex: 0 })
  const session = createSession('Shorts')
  playNeighbour(session, -1)
  session.isTrailer = true
  playNeighbour(session, 1)
  expect(goBack).not.toHaveBeenCalled()
  session.isTrailer = false
  playNeighbour(session, 1)
  expect(goBack).toHaveBeenCalled()
})

test.each([
  ['right', 2000, 1200],
  ['right', 4000, 1800],
  ['right', 5000, 2400],
  ['right', 9000, 2999.9],
  ['left', 9000, 0],
])('holding %s for %d ms on the seek bar seeks from 1000 s to %f s', async (eventType, ms, position) => {
  const session = createSession('Movies')
  film('long')
  await startPlayer(session)
  const handle = { currentTime: 1000, duration: 3000, play() {}, pause() {}, getTextTracks: () => [] }
  session.playerHandle.current = handle as unknown as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  const { onKey } = createRemoteKeys(session)
  onKey({ eventType, eventKeyAction: 'longPress' })
  await settle(ms)
  expect(playerStore.getState().playerIsLongSeeking).toBe(true)
  onKey({ eventType, eventKeyAction: 'up' })
  await settle(500)
  expect(playerStore.getState()).toMatchObject({ seekPosition: position, playerIsLongSeeking: false })
})

test('seeking in a past broadcast stops just before its end, as in a film', async () => {
  const session = createSession('Movies')
  film('past')
  await startPlayer(session)
  const title = session.store.getState().title!
  session.store.setState({ isPlayerReady: true, title: { ...title, program: { s: 1000, e: 4000 } as never } })
  onScrubberDrag(session, 5000)
  expect(playerStore.getState().seekPosition).toBe(2999.9)
})

test('several seeks in a row are reported once, as the last one', async () => {
  const sendReport = vi.spyOn(Reporting, 'sendReport')
  const session = createSession('Movies')
  film('stepped')
  await startPlayer(session)
  session.store.setState({ isPlayerReady: true })
  // A film that is still loading has no duration yet: a seek would lead to its beginning.
  seekBy(session, 60)
  expect(playerStore.getState().seekPosition).toBeNull()
  session.playerHandle.current = { duration: 6000, currentTime: 600, pause() {} } as unknown as PlayerHandle
  for (const seconds of [60, 60, -60]) {
    seekBy(session, seconds)
    await settle(600)
  }
  expect(sendReport).not.toHaveBeenCalled()
  await settle(100)
  expect(sendReport.mock.calls).toEqual([['action', { actionType: 'Player Rewind' }]])
})
