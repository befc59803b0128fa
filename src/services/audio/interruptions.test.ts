// Tests after which interruptions audio resumes automatically.
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { toastStore } from '../../base/app/stores/toastStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { stubStorage } from '../content/storage.fixture'
import { destroyPlayer, startPlayer } from './audioService'
import { audioStore } from './audioStore'
import { engine } from './engine.fixture'
import { onPlay } from './transport'
import type { AudioPlayerType } from './types'

vi.mock('./audioCore', () => import('./engine.fixture'))

const page = Object.assign(new EventTarget(), { document: new EventTarget(), navigator: { onLine: true } })
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const HOURS = 3600

registerAdapters()
beforeEach(() => {
  vi.stubGlobal('window', page)
  vi.stubGlobal('navigator', page.navigator)
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  stubStorage()
})
afterEach(() => {
  destroyPlayer()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const file = (_id: string) => ({ _id, number: 1, streams: { url: `https://cdn.test/${_id}.mp3` } })

const requestOf = (type: AudioPlayerType, units: object) => ({
  type,
  contentState: { item: { _id: 'whole', _contentType: type, ...units } as ContentItem },
})

async function play(type: AudioPlayerType, units: object) {
  startPlayer(requestOf(type, units))
  await wait(0)
  engine.reach(40)
}

/** Simulates streams that fail as soon as they load. */
async function failStreams(seconds: number) {
  for (let second = 0; second < seconds; second += 1) {
    if (engine.source) {
      // A browser emits `play` before it has any data.
      engine.events.emit('play', {})
      engine.fail()
    }
    await wait(1)
  }
}

test.each([
  ['was interrupted by an outage in the evening', () => failStreams(60), () => page.dispatchEvent(new Event('online'))],
  [
    'ended without a connection',
    async () => {
      deviceStore.setState({ isConnectedToNetwork: false })
      engine.end()
      await wait(5)
    },
    () => deviceStore.setState({ isConnectedToNetwork: true }),
  ],
])('an album that %s stays paused if the connection returns nine hours later', async (_, interrupt, connect) => {
  await play('Albums', { songs: [file('song'), file('next')] })
  await interrupt()
  await wait(9 * HOURS)
  connect()
  await wait(10)
  expect(engine.playingFile).toBeUndefined()
})

test.each([
  ['Albums', { songs: [file('unit')] }],
  ['Podcasts', { episodes: [file('unit')] }],
  ['Audiobook', { chapters: [file('unit')] }],
] as const)(
  '%s: playback resumes automatically after a short outage, even if the device never noticed that it was offline',
  async (type, units) => {
    await play(type, units)
    await failStreams(60)
    for (let second = 0; second < 20 && !engine.playingFile; second += 1) await wait(1)
    expect(engine.playingFile).toBe('unit')
  },
)

test.each([
  ['Albums', { songs: [file('unit')] }],
  ['Radio', { streams: { urls: { standard_url: 'https://cdn.test/unit.mp3' } } }],
] as const)(
  '%s: the play button changes once during an outage, and again when the audio is back',
  async (type, parts) => {
    await play(type, parts)
    const changes: boolean[] = []
    onTestFinished(
      audioStore.subscribe(({ paused }, before) => void (paused !== before.paused && changes.push(paused))),
    )
    await failStreams(90)
    // The player's page opens.
    startPlayer(requestOf(type, parts))
    await failStreams(90)
    expect(changes).toEqual([true])
    for (let second = 0; second < 20 && !engine.playingFile; second += 1) await wait(1)
    engine.reach(41)
    expect(changes).toEqual([true, false])
  },
)

test('a press on play during an outage starts over: the audio is retried silently before the error is shown', async () => {
  await play('Albums', { songs: [file('song')] })
  await failStreams(60)
  for (let second = 0; second < 20 && !engine.source; second += 1) await wait(1)
  toastStore.getState().hideToast()
  onPlay()
  await failStreams(1)
  expect([audioStore.getState().paused, toastStore.getState().current]).toEqual([false, null])
  await failStreams(10)
  expect([audioStore.getState().paused, toastStore.getState().current?.variant]).toEqual([true, 'error'])
})

test.each([
  ['a call of three minutes resumes', 180, 'song'],
  ['another application for a whole night stays paused', 9 * HOURS, undefined],
])('an album that the system has paused for %s', async (_, seconds, playingFile) => {
  await play('Albums', { songs: [file('song')] })
  const bySystem = (paused: boolean) => {
    engine.paused = paused
    engine.events.emit(paused ? 'pause' : 'play', {})
  }
  bySystem(true)
  await wait(seconds)
  bySystem(false)
  expect(engine.playingFile).toBe(playingFile)
})
