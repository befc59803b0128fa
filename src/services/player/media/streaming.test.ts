import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { attachStreaming } from './streaming'

type Track = { id?: number; language: string; label: string; roles: string[]; active?: boolean; forced?: boolean }
type Variant = { audio: Track }
type Configuration = { adaptationSetCriteriaFactory: () => { create: (variants: Variant[]) => Variant[] } }

const library = vi.hoisted(() => ({
  player: undefined as unknown as EventTarget & {
    configuration: Configuration
    selectTextTrack: (track: Track | null) => void
  },
  retries: 0,
  isBuffering: false,
  audioTracks: [] as Track[],
  textTracks: [] as Track[],
  text: undefined as string | undefined,
  requestFilter: (() => {}) as (type: number, request: object, context: object) => void | Promise<void>,
  responseFilters: [] as ((type: number, response: { uri: string; data: string }) => void)[],
  load: async () => {},
  preloads: [] as string[],
  liveEdge: undefined as number | undefined,
}))
const names = vi.hoisted(() => ({
  Category: { NETWORK: 1 },
  Severity: { RECOVERABLE: 1, CRITICAL: 2 },
  Code: { BAD_HTTP_STATUS: 1001, HTTP_ERROR: 1002, LICENSE_REQUEST_FAILED: 6007 },
}))
const { RECOVERABLE, CRITICAL } = names.Severity

vi.mock('../../../base/host/mediaRequests', () => ({}))
vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => {
  class Player extends EventTarget {
    configuration: Configuration = { adaptationSetCriteriaFactory: () => ({ create: variants => variants }) }
    configure = (changes: object) => Object.assign(this.configuration, changes)
    getConfiguration = () => this.configuration
    getMediaElement = () => ({})
    load = () => library.load()
    async preload(url: string) {
      library.preloads.push(url)
    }
    async destroyAllPreloads() {
      library.preloads = []
    }
    async attach() {
      library.player = this
    }
    async destroy() {}
    getAudioTracks = () => library.audioTracks
    selectAudioTrack(chosen: Track) {
      for (const track of library.audioTracks) track.active = track === chosen
      this.dispatchEvent(new Event('variantchanged'))
    }
    getTextTracks = () => library.textTracks
    selectTextTrack = (chosen: Track | null) => {
      library.text = chosen?.label
    }
    isBuffering = () => library.isBuffering
    isLive = () => library.liveEdge !== undefined
    seekRange = () => ({ end: library.liveEdge })
    getNetworkingEngine = () => ({
      registerRequestFilter(filter: typeof library.requestFilter) {
        library.requestFilter = filter
      },
      registerResponseFilter: (filter: (typeof library.responseFilters)[number]) =>
        library.responseFilters.push(filter),
      unregisterResponseFilter: (filter: (typeof library.responseFilters)[number]) =>
        library.responseFilters.splice(library.responseFilters.indexOf(filter), 1),
    })
    retryStreaming() {
      library.retries += 1
      return true
    }
    getVariantTracks = () => []
  }
  const NetworkingEngine = { RequestType: { MANIFEST: 0, SEGMENT: 1 } }
  const StringUtils = { fromUTF8: (data: string) => data, toUTF8: (text: string) => text }
  return {
    default: { Player, util: { Error: names, StringUtils }, net: { NetworkingEngine }, polyfill: { installAll() {} } },
  }
})
vi.mock('./licences', () => ({ drmSettings() {}, configureFairPlay() {} }))

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(library, { retries: 0, isBuffering: false, liveEdge: undefined, responseFilters: [] })
  deviceStore.setState({ isConnectedToNetwork: true })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function play(onTracks = () => {}) {
  const states = { HAVE_CURRENT_DATA: 2, readyState: 4, paused: false, currentTime: 0, buffered: { length: 0 } }
  const video = Object.assign(new EventTarget(), states)
  const onError = vi.fn()
  const subtitles = { setCues() {} } as never
  const { signal } = new AbortController()
  const listeners = { onTracks, onError, signal }
  const streaming = await attachStreaming(video as unknown as HTMLVideoElement, subtitles, listeners)
  const fail = (status?: number, severity = CRITICAL, handled = false) => {
    // A failed update of a live playlist is recoverable, and so is a failed segment whose quality was replaced.
    const requestType = severity === RECOVERABLE && !handled ? 0 : 1
    const code = status ? names.Code.BAD_HTTP_STATUS : names.Code.HTTP_ERROR
    const detail = {
      category: names.Category.NETWORK,
      severity,
      code,
      data: ['https://host.test/1.m4s', status, requestType],
      handled,
    }
    library.player.dispatchEvent(Object.assign(new Event('error', { cancelable: true }), { detail }))
  }
  /** The seconds of failing requests before an error is reported. */
  const reportedAfter = (status?: number, severity?: number) => {
    for (let seconds = 0; seconds < 60; seconds += 1) {
      fail(status, severity)
      if (onError.mock.calls.length > 0) return seconds
      vi.advanceTimersByTime(1000)
    }
    return undefined
  }
  return { streaming, video, fail, onError, reportedAfter }
}

test.each<[error: string, status: number | undefined, severity: number, whileStalled: number]>([
  ['a lost connection', undefined, CRITICAL, 20],
  ['a missing segment', 404, CRITICAL, 4],
  ['an overloaded host', 503, CRITICAL, 20],
  ['a refused segment', 403, CRITICAL, 0],
  ['a missing live playlist', 404, RECOVERABLE, 21],
  ['a refused live playlist', 403, RECOVERABLE, 0],
])('%s ends playback after its own delay, but not while the buffer still plays', async (_, status, severity, delay) => {
  expect((await play()).reportedAfter(status, severity)).toBeUndefined()
  library.isBuffering = true
  expect((await play()).reportedAfter(status, severity)).toBe(delay)
})

test('while offline a stalled stream reports no error, and later only if it stays stalled for some time', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  library.isBuffering = true
  const { reportedAfter } = await play()
  expect(reportedAfter()).toBeUndefined()
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(reportedAfter()).toBe(20)
})

test('errors of a server that responds are reported even if the device seems to be offline', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  library.isBuffering = true
  expect([(await play()).reportedAfter(404), (await play()).reportedAfter(403, RECOVERABLE)]).toEqual([4, 0])
})

test('an error contains the status of the response, but no address', async () => {
  const { video, fail, onError } = await play()
  video.readyState = 0
  fail(403)
  expect(onError).toHaveBeenCalledWith({ errorCode: '1001', errorMessage: 'BAD_HTTP_STATUS 403', status: 403 })
})

test('the error of a licence request tells why the request failed', async () => {
  const { onError } = await play()
  const cause = { code: names.Code.BAD_HTTP_STATUS, data: ['https://host.test/licence', 503] }
  const detail = { severity: CRITICAL, code: names.Code.LICENSE_REQUEST_FAILED, data: [cause] }
  library.player.dispatchEvent(Object.assign(new Event('error'), { detail }))
  const errorMessage = 'LICENSE_REQUEST_FAILED BAD_HTTP_STATUS 503'
  expect(onError).toHaveBeenCalledWith({ errorCode: '6007', errorMessage, status: 503 })
})

test("an error during a pause isn't reported, and the stream is retried when playback continues", async () => {
  const { video, fail, onError } = await play()
  video.paused = true
  fail(403)
  expect(library.retries).toBe(0)
  video.dispatchEvent(new Event('play'))
  expect(library.retries).toBe(1)
  expect(onError).not.toHaveBeenCalled()
})

test('a reused video element keeps no listeners of earlier players', async () => {
  const add = vi.spyOn(EventTarget.prototype, 'addEventListener')
  const { video } = await play()
  const calls = add.mock.calls.filter((_, at) => add.mock.contexts[at] === video)
  expect(calls.map(([name, , options]) => (typeof options === 'object' && options.signal ? '' : name)).join('')).toBe(
    '',
  )
  expect(calls).not.toHaveLength(0)
})

/** The server lacks the next segment, which playback reaches after 14 seconds. */
async function missNextSegment() {
  const { video, fail, ...rest } = await play()
  library.player.dispatchEvent(new Event('loading'))
  const requestNext = () => {
    const start = Math.max(24, Math.floor(video.currentTime / 6) * 6)
    const segment = { getStartTime: () => start, getEndTime: () => start + 6 }
    library.requestFilter(1, { uris: ['https://host.test/1.m4s'] }, { segment })
    fail(404)
  }
  video.currentTime = 10
  requestNext()
  expect([video.currentTime, library.retries]).toEqual([10, 1])
  video.currentTime = 23.7
  library.isBuffering = true
  return { video, requestNext, ...rest }
}

test.each([
  ['a film continues after a missing segment, once playback has reached it', undefined],
  ['a channel continues after a missing segment as soon as that has been broadcast', 27],
])('%s', async (_, liveEdge) => {
  const { video, requestNext, onError } = await missNextSegment()
  library.liveEdge = liveEdge
  if (liveEdge) {
    requestNext()
    expect(video.currentTime).toBe(23.7)
    library.liveEdge = 31
  }
  requestNext()
  expect(video.currentTime).toBeCloseTo(30.1)
  expect(onError).not.toHaveBeenCalled()
})

test('a film whose segments are all missing fails once, at its last picture, and requests nothing more', async () => {
  const { video, requestNext, onError } = await missNextSegment()
  for (let failures = 0; failures < 20; failures += 1) {
    requestNext()
    video.dispatchEvent(new Event('seeking'))
    vi.advanceTimersByTime(500)
  }
  expect(onError).toHaveBeenCalledOnce()
  expect(video.currentTime).toBe(23.7)
  library.retries = 0
  for (const name of ['seeking', 'play']) video.dispatchEvent(new Event(name))
  requestNext()
  expect(library.retries).toBe(0)
})

test('a film of which the first segment is missing starts with the second one', async () => {
  const { streaming } = await play()
  const host = 'https://host.test/film'
  const loads: string[] = []
  library.load = async () => {
    const playlist = { uri: `${host}/index.m3u8`, data: '#EXTM3U\n#EXTINF:6,\n1.ts\n#EXTINF:6,\n2.ts' }
    for (const filter of library.responseFilters) filter(0, playlist)
    loads.push(playlist.data)
    // The library reads the format of the film from the first segment that isn't a gap.
    if (!playlist.data.includes('#EXT-X-GAP\n1.ts'))
      throw { code: names.Code.BAD_HTTP_STATUS, data: [`${host}/1.ts`, 404, '', {}, 1] }
  }
  await streaming.load({ url: `${host}/index.m3u8`, type: 'application/x-mpegurl' }, {}, () => true)
  expect(loads).toHaveLength(2)
})

test('a loaded channel releases the playlists of all preloads, unless the next one is being prepared', async () => {
  const { streaming } = await play()
  const channel = (name: string) => ({ url: `https://host.test/${name}.m3u8`, type: 'application/x-mpegurl' })
  const load = (name: string) => streaming.load(channel(name), {}, () => true)
  library.load = async () => {}
  await load('one')
  streaming.preload(channel('two'))
  library.load = async () => streaming.preload(channel('three'))
  await load('two')
  expect(library.preloads).toContain(channel('three').url)
  library.load = async () => {}
  await load('three')
  expect(library.preloads).toEqual([])
})

test.each([
  ['a quarter of the remaining buffer', 12, false, 3000],
  ['a good second once playback has stalled', 0, true, 1125],
])('a live playlist that fails is requested again after %s', async (_, bufferedSeconds, isBuffering, delay) => {
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  const { video, fail } = await play()
  Object.assign(video, { currentTime: 10, buffered: { length: 1, end: () => 10 + bufferedSeconds } })
  library.isBuffering = isBuffering
  fail(503, RECOVERABLE)
  // Another playlist of the same stream was requested before the failure, and arrives after it.
  for (const filter of library.responseFilters) filter(0, { uri: '', data: '' })
  const onRequest = vi.fn()
  void Promise.resolve(library.requestFilter(0, {}, {})).then(onRequest)
  await vi.advanceTimersByTimeAsync(delay - 1)
  expect(onRequest).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(onRequest).toHaveBeenCalled()
})

test("a failed segment doesn't delay the playlist of the quality that replaces it", async () => {
  const { fail } = await play()
  fail(503, RECOVERABLE, true)
  expect(library.requestFilter(0, {}, {})).toBeUndefined()
})

const track = (language: string, label: string, ...roles: string[]): Track => ({ language, label, roles })

test('the library may start with any audio but unchosen audio descriptions and the unnamed audio of ads', async () => {
  const described = track('en', '', 'description')
  library.audioTracks = [track('und', ''), described, track('en', '')]
  const { streaming } = await play()
  const allowedTracks = () => {
    const { create } = library.player.configuration.adaptationSetCriteriaFactory()
    return create(library.audioTracks.map(audio => ({ audio }))).map(({ audio }) => audio)
  }
  expect(allowedTracks()).toEqual([track('en', '')])
  const [choice] = streaming.audioTracks()
  expect(choice).toMatchObject({ label: 'description' })
  streaming.selectAudio(choice!.uid)
  expect(allowedTracks()).toEqual([described])
  // If there is no other audio, the unnamed one is better than silence.
  library.audioTracks = [track('und', '')]
  expect(allowedTracks()).toEqual(library.audioTracks)
})

test('forced subtitles are not loaded if others are chosen as soon as the tracks are known', async () => {
  library.audioTracks = [{ ...track('en', 'English'), active: true }]
  library.textTracks = [
    { ...track('en', 'Signs'), id: 1, forced: true },
    { ...track('en', 'Words'), id: 2 },
  ]
  const { streaming } = await play(() => streaming.selectText(2))
  const selectTextTrack = vi.spyOn(library.player, 'selectTextTrack')
  library.player.dispatchEvent(new Event('trackschanged'))
  expect(selectTextTrack.mock.calls).toEqual([[library.textTracks[1]]])
})

test("forced subtitles can't be chosen: they show with audio in their language, until others are chosen", async () => {
  library.audioTracks = [{ ...track('en-US', 'English'), active: true }, track('de', 'Deutsch')]
  library.textTracks = [
    { ...track('en', 'Signs'), id: 1, forced: true },
    { ...track('en', 'Words'), id: 2 },
    { ...track('en', 'Words and noises', 'public.accessibility.describes-music-and-sound'), id: 3 },
  ]
  const { streaming } = await play()
  expect(streaming.textTracks()).toMatchObject([
    { uid: 2, kind: 'subtitles' },
    { uid: 3, kind: 'captions' },
  ])
  library.player.dispatchEvent(new Event('trackschanged'))
  expect(library.text).toBe('Signs')
  streaming.selectText(2)
  expect(library.text).toBe('Words')
  streaming.selectText(undefined)
  expect(library.text).toBe('Signs')
  streaming.selectAudio(2)
  expect(library.text).toBeUndefined()
})
