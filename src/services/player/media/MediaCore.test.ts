// Tests where a stream starts, also after the ads before it.
import { beforeEach, expect, test, vi } from 'vitest'
import type { MediaCoreSource } from './mediaTypes'

const state = vi.hoisted(() => ({
  starts: [] as (number | undefined)[],
  fails: false,
  isLoaded: false,
  hasEnd: false,
  endAds: undefined as (() => void) | undefined,
}))

class FakeVideo extends EventTarget {
  currentTime = 0
  readyState = 0
  paused = true
  buffered = { length: 0 }
  async play() {
    this.paused = false
  }
  pause() {
    this.paused = true
  }
  load() {}
  observe() {}
  override addEventListener(name: string, listener: EventListener) {
    super.addEventListener(name, listener)
  }
  getAttribute() {}
  removeAttribute() {}
}
vi.mock('./videoPool', () => ({ acquireVideo: () => new FakeVideo(), releaseVideo() {} }))
vi.mock('../../../base/host/capabilities', () => ({ capabilities: () => ({ decoder: { canLoadDuringAd: true } }) }))
vi.mock('./subtitles', () => ({ createSubtitles: () => ({}) }))
vi.mock('./textTracks', () => ({ createTextTracks: () => ({ reset() {}, loadThumbnails() {} }) }))
vi.mock('./vast', () => ({ fetchAds: async () => [{}] }))
vi.mock('./adBreak', () => ({
  createAdBreak(_slots: unknown, _film: unknown, _emit: unknown, onDone: () => void) {
    state.endAds = onDone
    return { video: new FakeVideo(), begin() {} }
  },
}))
vi.mock('./streaming', () => ({
  attachStreaming: async () => ({
    async load({ startAt }: MediaCoreSource) {
      state.starts.push(startAt)
      if (state.fails) throw { errorCode: '1001', errorMessage: 'BAD_HTTP_STATUS 503', status: 503 }
      state.isLoaded = true
    },
    unload() {
      state.isLoaded = false
    },
    // Without a playlist, the library doesn't know yet that a stream is live.
    isLive: () => state.isLoaded && !state.hasEnd,
    isOnAir: () => state.isLoaded,
    playheadDate: () => undefined,
    leaveLiveEdge() {},
    seekRange: () => ({ start: 0, end: 530 }),
    textTracks: () => [],
  }),
}))

beforeEach(() => {
  Object.assign(state, { starts: [], endAds: undefined, fails: false, isLoaded: false, hasEnd: false })
  vi.stubGlobal('document', { createElement: () => ({ append() {} }), addEventListener() {} })
  vi.stubGlobal('ResizeObserver', FakeVideo)
})

const onAir = { url: '/one.m3u8', type: 'application/x-mpegurl', timeOrigin: () => 1000 }

async function playChannelWithAds(startAt?: number) {
  const { MediaCore } = await import('./MediaCore')
  const core = new MediaCore()
  core.load({ ...onAir, startAt, adTags: ['/vast'] })
  await vi.waitFor(() => expect(state).toMatchObject({ starts: [startAt], endAds: expect.any(Function) }))
  return core.video
}

test('a channel whose server fails once during its ads starts live after them', async () => {
  state.fails = true
  await playChannelWithAds()
  state.fails = false
  state.endAds?.()
  await vi.waitFor(() => expect(state.starts).toEqual([undefined, undefined]))
})

test.each([
  ['channel', false],
  ['channel that can be paused', true],
])('a %s continues at the live edge after its ads', async (_, hasEnd) => {
  state.hasEnd = hasEnd
  const video = await playChannelWithAds()
  Object.assign(video, { readyState: 4, currentTime: 500 })
  state.endAds?.()
  expect(video).toMatchObject({ currentTime: 530, paused: false })
})

test('a programme on air that was opened at its beginning starts there after its ads', async () => {
  const video = await playChannelWithAds(0)
  Object.assign(video, { readyState: 4, currentTime: 5 })
  state.endAds?.()
  expect(video).toMatchObject({ currentTime: 5, paused: false })
})

test('a programme on air that is loaded again before it plays starts where the viewer has sought', async () => {
  const { MediaCore } = await import('./MediaCore')
  const core = new MediaCore()
  core.load({ ...onAir, startAt: 0 }, { autoplay: false })
  await vi.waitFor(() => expect(state.starts).toEqual([0]))
  Object.assign(core.video, { readyState: 4 })
  core.time = 60
  core.suspend()
  core.play()
  await vi.waitFor(() => expect(state.starts).toEqual([0, 60]))
})

test('a film without an end marker continues at its position after the decoder was lost', async () => {
  const { MediaCore } = await import('./MediaCore')
  const core = new MediaCore()
  core.load({ url: '/film.m3u8', type: 'application/x-mpegurl', startAt: 0 })
  await vi.waitFor(() => expect(state.isLoaded).toBe(true))
  Object.assign(core.video, { readyState: 4, currentTime: 10 })
  core.video.dispatchEvent(new Event('playing'))
  core.suspend()
  core.play()
  await vi.waitFor(() => expect(state.starts).toEqual([0, 10]))
})

test("a past programme starts at its beginning if a browser's own player ignores the date", async () => {
  const { MediaCore } = await import('./MediaCore')
  const core = new MediaCore()
  Object.assign(core.video, { readyState: 4, currentTime: 500 })
  core.load({ url: '/past.m3u8', type: 'application/x-mpegurl', startAt: 0, timeOrigin: () => 1000 })
  await vi.waitFor(() => expect(core.video.currentTime).toBe(0))
})
