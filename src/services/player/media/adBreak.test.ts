// Tests how much time the ads of a break have to begin, and how an interrupted break continues.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createAdBreak } from './adBreak'

const AD_SECONDS = 15
const pool = vi.hoisted(() => ({ video: {} as HTMLVideoElement }))
vi.mock('./videoPool', () => ({ acquireVideo: () => pool.video, releaseVideo() {} }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/** A video element that needs this long to begin with a file. */
function slowVideo(loadingMs: number): HTMLVideoElement {
  let loads = 0
  const state = { currentTime: 0, duration: AD_SECONDS, paused: true, ended: false, play: async () => {} }
  const video = Object.assign(state, { removeAttribute() {}, load: () => void loads++ }) as unknown as HTMLVideoElement
  async function playFile(load: number): Promise<void> {
    Object.assign(state, { currentTime: 0, paused: true, ended: false })
    await wait(loadingMs)
    for (; load === loads && !state.ended; await wait(1000)) {
      if (state.paused) video.onplaying?.(new Event('playing'))
      state.paused = false
      state.currentTime += 1
      video.ontimeupdate?.(new Event('timeupdate'))
      state.ended = state.currentTime === AD_SECONDS
      if (state.ended) video.onended?.(new Event('ended'))
    }
  }
  return Object.defineProperty(video, 'src', { set: () => void playFile(++loads) })
}

const film = { muted: false, volume: 1, currentTime: 0 } as HTMLVideoElement
const ad = { files: ['/ad.mp4'], duration: AD_SECONDS, trackers: [] }

test.each([
  ['all play if each needs more than a second to begin', 1600, 4, 4 * (AD_SECONDS + 2)],
  ['delay the film no longer than a single ad if none begins', 1e9, 0, 7],
])('four ads %s', async (_, loadingMs, count, seconds) => {
  pool.video = slowVideo(loadingMs)
  const [emit, onDone] = [vi.fn(), vi.fn()]
  createAdBreak([[ad], [ad], [ad], [ad]], film, emit, onDone).begin()
  await vi.advanceTimersByTimeAsync(seconds * 1000)
  expect(emit.mock.calls.filter(([, { subType }]) => subType === 'adbegin')).toHaveLength(count)
  expect(onDone).toHaveBeenCalledOnce()
})

test('an ad that is paused before its first frame waits, and then has the usual time to begin', async () => {
  const video = slowVideo(1e9)
  pool.video = video
  const onDone = vi.fn()
  createAdBreak([[ad], [ad]], film, vi.fn(), onDone).begin()
  video.onpause?.(new Event('pause'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onDone).not.toHaveBeenCalled()
  Object.assign(video, { paused: false })
  await vi.advanceTimersByTimeAsync(7000)
  expect(onDone).toHaveBeenCalledOnce()
})

test('a break that was interrupted continues with the same ad, without another impression', async () => {
  const fetchMock = vi.fn(async (_: string) => new Response())
  vi.stubGlobal('fetch', fetchMock)
  pool.video = slowVideo(100)
  const slots = ['/one', '/two'].map(url => [{ ...ad, trackers: [{ event: 'impression', url }] }])
  const [emit, onDone] = [vi.fn(), vi.fn()]
  const interrupted = createAdBreak(slots, film, emit, onDone)
  interrupted.begin()
  await vi.advanceTimersByTimeAsync((AD_SECONDS + 5) * 1000)
  interrupted.stop()
  createAdBreak(slots, film, emit, onDone).begin()
  expect(emit).toHaveBeenLastCalledWith('adevent', { subType: 'adbreakbegin', ad: { totalAds: 1 } })
  await vi.advanceTimersByTimeAsync(5000)
  expect(fetchMock.mock.calls.map(([url]) => url)).toEqual(['/one', '/two'])
})
