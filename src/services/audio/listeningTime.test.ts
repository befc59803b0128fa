// The reported listening time must hold the seconds that were heard, and no others.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ContentItem } from '../../base/schemas/contentItem'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { stubStorage } from '../content/storage.fixture'
import { Reporting } from '../diagnostics/reports/Reporting'
import { destroyPlayer, startPlayer } from './audioService'
import { engine } from './engine.fixture'
import { setRepeat } from './queue'
import { onPause } from './transport'

vi.mock('./audioCore', () => import('./engine.fixture'))

const HOUR = 3600
const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
const report = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})

registerAdapters()
beforeEach(() => {
  vi.stubGlobal('navigator', {})
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  stubStorage()
  report.mockClear()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const reported = () =>
  report.mock.calls.flatMap(([kind, data]) => (kind === 'watched' && 'duration' in data ? data.duration : []))

function play(): void {
  const songs = [{ _id: 'song', streams: { url: 'https://cdn.test/song.mp3' } }]
  const item = { _id: 'album', _contentType: 'Albums', songs } as unknown as ContentItem
  startPlayer({ type: 'Albums', contentState: { item } })
}

async function playSeconds(from: number, to: number) {
  await wait(0)
  for (let second = from; second < to; second += 1) {
    engine.reach(second)
    await wait(1)
  }
  engine.reach(to)
}

test.each([
  [
    'a pause of an hour',
    async () => {
      onPause()
      await wait(HOUR)
    },
  ],
  [
    'an outage of an hour',
    async () => {
      for (let second = 0; second < HOUR; second += 1) {
        if (engine.source) engine.fail()
        await wait(1)
      }
    },
  ],
  ['an hour of sleep of the device', async () => void vi.setSystemTime(Date.now() + HOUR * 1000)],
  ['a clock that is set back', async () => void vi.setSystemTime(Date.now() - HOUR * 1000)],
])('a song that was heard for 100 seconds is reported with 100 seconds after %s', async (_, then) => {
  play()
  await playSeconds(0, 100)
  await then()
  destroyPlayer()
  expect(reported()).toEqual([expect.closeTo(100, -1)])
})

test('a song that repeats is reported each time', async () => {
  play()
  setRepeat('one')
  for (const _ of [1, 2]) {
    await playSeconds(0, 180)
    engine.end()
  }
  destroyPlayer()
  expect(reported()).toEqual([180, 180])
})
