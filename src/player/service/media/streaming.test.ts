import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deviceStore } from '../../../app/stores/deviceStore'
import { attachStreaming } from './streaming'

type Track = { id?: number; language: string; label: string; roles: string[]; active?: boolean; forced?: boolean }
type Variant = { audio: Track }
type Configuration = { adaptationSetCriteriaFactory: () => { create: (variants: Variant[]) => Variant[] } }

const library = vi.hoisted(() => ({
  player: undefined as unknown as EventTarget & { configuration: Configuration },
  tries: 0,
  isBuffering: false,
  sounds: [] as Track[],
  texts: [] as Track[],
  text: undefined as string | undefined,
  noteRequest: (() => {}) as (type: number, request: object, context: object) => void,
  liveEdge: undefined as number | undefined,
}))
const names = vi.hoisted(() => ({
  Category: { NETWORK: 1 },
  Severity: { RECOVERABLE: 1, CRITICAL: 2 },
  Code: { BAD_HTTP_STATUS: 1001, HTTP_ERROR: 1002 },
}))
const { RECOVERABLE, CRITICAL } = names.Severity

vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => {
  class Player extends EventTarget {
    configuration: Configuration = { adaptationSetCriteriaFactory: () => ({ create: variants => variants }) }
    configure = (changes: object) => Object.assign(this.configuration, changes)
    getConfiguration = () => this.configuration
    async attach() {
      library.player = this
    }
    async destroy() {}
    getAudioTracks = () => library.sounds
    selectAudioTrack(chosen: Track) {
      for (const sound of library.sounds) sound.active = sound === chosen
      this.dispatchEvent(new Event('variantchanged'))
    }
    getTextTracks = () => library.texts
    selectTextTrack = (chosen: Track | null) => {
      library.text = chosen?.label
    }
    isBuffering = () => library.isBuffering
    isLive = () => library.liveEdge !== undefined
    seekRange = () => ({ end: library.liveEdge })
    getNetworkingEngine = () => ({
      registerRequestFilter(filter: typeof library.noteRequest) {
        library.noteRequest = filter
      },
    })
    retryStreaming() {
      library.tries += 1
      return true
    }
    getVariantTracks = () => []
  }
  const NetworkingEngine = { RequestType: { MANIFEST: 0, SEGMENT: 1 } }
  return { default: { Player, util: { Error: names }, net: { NetworkingEngine }, polyfill: { installAll() {} } } }
})
vi.mock('./licences', () => ({ drmSettings() {}, configureFairPlay() {} }))

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(library, { tries: 0, isBuffering: false, liveEdge: undefined })
  deviceStore.setState({ isConnectedToNetwork: true })
})
afterEach(() => void vi.useRealTimers())

async function play() {
  const states = { HAVE_CURRENT_DATA: 2, readyState: 4, paused: false }
  const video = Object.assign(new EventTarget(), states)
  const onError = vi.fn()
  const subtitles = { setCues() {} } as never
  const streaming = await attachStreaming(video as unknown as HTMLVideoElement, subtitles, { onTracks() {}, onError })
  const fail = (status?: number, severity = CRITICAL) => {
    const code = status ? names.Code.BAD_HTTP_STATUS : names.Code.HTTP_ERROR
    const detail = { category: names.Category.NETWORK, severity, code, data: ['https://host.test/1.m4s', status, 1] }
    library.player.dispatchEvent(Object.assign(new Event('error', { cancelable: true }), { detail }))
  }
  /** How long requests go on failing until that is told, in seconds. */
  const toldAfter = (status?: number, severity?: number) => {
    for (let seconds = 0; seconds < 60; seconds += 1) {
      fail(status, severity)
      if (onError.mock.calls.length > 0) return seconds
      vi.advanceTimersByTime(1000)
    }
    return undefined
  }
  return { streaming, video, fail, onError, toldAfter }
}

test.each<[what: string, status: number | undefined, severity: number, plays: number | undefined, stands: number]>([
  ['a line that is gone', undefined, CRITICAL, undefined, 20],
  ['a piece that is missing for good', 404, CRITICAL, undefined, 4],
  ['a refused stream', 403, CRITICAL, 0, 0],
  ['a live playlist that is gone', 404, RECOVERABLE, undefined, 21],
  ['a refused live playlist', 403, RECOVERABLE, undefined, 0],
])('%s is told when it must be', async (_, status, severity, plays, stands) => {
  expect((await play()).toldAfter(status, severity)).toBe(plays)
  library.isBuffering = true
  expect((await play()).toldAfter(status, severity)).toBe(stands)
})

test('without a network a picture that stands still waits, and is given up only some time after that is back', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  library.isBuffering = true
  const { toldAfter } = await play()
  expect(toldAfter()).toBeUndefined()
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(toldAfter()).toBe(20)
})

test('a server that answers is there, though the device takes itself for offline', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  library.isBuffering = true
  expect([(await play()).toldAfter(404), (await play()).toldAfter(403, RECOVERABLE)]).toEqual([4, 0])
})

test('an error tells what the server has answered, and no address', async () => {
  const { video, fail, onError } = await play()
  video.readyState = 0
  fail(403)
  expect(onError).toHaveBeenCalledWith({ errorCode: '1001', errorMessage: 'BAD_HTTP_STATUS 403' })
})

test('who has paused hears of nothing, and it is tried again when the picture goes on', async () => {
  const { video, fail, onError } = await play()
  video.paused = true
  fail(403)
  expect(library.tries).toBe(0)
  video.dispatchEvent(new Event('play'))
  expect(library.tries).toBe(1)
  expect(onError).not.toHaveBeenCalled()
})

test.each([
  ['a film goes on behind a missing piece, once the picture has come to it', undefined, 0],
  ['a channel goes on as soon as that is its present', 27, 3],
])('%s', async (_, liveEdge, wait) => {
  const { video, fail, onError } = await play()
  const picture = Object.assign(video, { currentTime: 10 })
  library.player.dispatchEvent(new Event('loading'))
  const segment = { getStartTime: () => 24, getEndTime: () => 30 }
  library.noteRequest(1, { uris: ['https://host.test/1.m4s'] }, { segment })
  library.liveEdge = liveEdge
  fail(404)
  expect(picture.currentTime).toBe(10)
  picture.currentTime = 23.7
  library.isBuffering = true
  library.player.dispatchEvent(new Event('buffering'))
  vi.advanceTimersByTime(1000 * wait)
  library.liveEdge = liveEdge && liveEdge + wait + 1
  vi.advanceTimersByTime(1000)
  expect(picture.currentTime).toBeCloseTo(30.1)
  expect(onError).not.toHaveBeenCalled()
})

const track = (language: string, label: string, ...roles: string[]): Track => ({ language, label, roles })

test('the library may begin with any sound but a description that nobody has chosen, and an ad that names none', async () => {
  const described = track('en', '', 'description')
  library.sounds = [track('und', ''), described, track('en', '')]
  const { streaming } = await play()
  const heard = () => {
    const { create } = library.player.configuration.adaptationSetCriteriaFactory()
    return create(library.sounds.map(audio => ({ audio }))).map(({ audio }) => audio)
  }
  expect(heard()).toEqual([track('en', '')])
  const [choice] = streaming.audioTracks()
  expect(choice).toMatchObject({ label: 'description' })
  streaming.selectAudio(choice!.uid)
  expect(heard()).toEqual([described])
  // One that stands alone is better than silence.
  library.sounds = [track('und', '')]
  expect(heard()).toEqual(library.sounds)
})

test('forced subtitles are no choice: they show with their sound, until others are chosen', async () => {
  library.sounds = [{ ...track('en-US', 'English'), active: true }, track('de', 'Deutsch')]
  library.texts = [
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
