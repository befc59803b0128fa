import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { Reporting, type WatchReport } from '../../diagnostics/reports/Reporting'
import { createMediaEvents } from '../media/mediaEvents'
import type { AdEventDetails } from '../media/mediaTypes'
import { reportWatchTime } from './playbackReports'

const content = { contentType: 'Movie', mainType: 'Movies', id: 'a', name: 'A', subname: '', provider: '' } as const
const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
const reported = () => sendReport.mock.calls.map(([, data]) => data as WatchReport)

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  sendReport.mockClear()
})

/** A player whose watch time is measured. */
function open(contentType = 'Movies') {
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  const handle = { addEventListener, removeEventListener, currentTime: 0, duration: 5000 }
  const advance = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000)
  const moveTo = (position: number) => {
    handle.currentTime = position
    emit('timeupdate', { currentTime: position })
  }
  const end = reportWatchTime(handle, { contentType }, content, 20)
  return {
    emit,
    advance,
    moveTo,
    end,
    play(seconds: number) {
      emit('playing', {})
      for (let second = 0; second < seconds; second += 0.25) {
        advance(0.25)
        moveTo(handle.currentTime + 0.25)
      }
    },
    showAd(seconds: number) {
      const emitAd = (subType: 'adbegin' | 'updateadbreak' | 'adend', ad: AdEventDetails = {}) =>
        emit('adevent', { subType, ad })
      emitAd('adbegin')
      emit('playing', {})
      for (let second = 1; second < seconds; second += 1) {
        advance(1)
        emitAd('updateadbreak', { maxDuration: seconds, remainingDuration: seconds - second })
      }
      advance(1)
      emitAd('adend')
      emit('adevent', { subType: 'adbreakend', ad: {} })
    },
  }
}
type Film = ReturnType<typeof open>

test.each<[interruption: string, interrupt: (film: Film) => void, extraSeconds?: number]>([
  [
    'a pause with a seek',
    ({ emit, advance, moveTo }) => {
      emit('pause', {})
      advance(3600)
      moveTo(2000)
      advance(3600)
    },
  ],
  [
    'a stall with several seeks',
    ({ emit, advance, moveTo }) => {
      emit('waiting', {})
      for (const position of [500, 1000, 1500]) {
        advance(60)
        moveTo(position)
      }
    },
  ],
  [
    'an error',
    ({ emit, advance }) => {
      emit('error', { error: { errorCode: '1002', errorMessage: 'HTTP_ERROR' } })
      advance(3600)
    },
  ],
  ['device sleep without an event', ({ advance }) => advance(8 * 3600)],
  ['a seek', ({ moveTo }) => moveTo(4000)],
  ['an ad', film => film.showAd(15), 15],
])('%s adds only the time in which something played', (_, interrupt, extraSeconds = 0) => {
  const film = open()
  film.play(30)
  interrupt(film)
  film.play(30)
  film.end()
  expect(reported()).toHaveLength(1)
  expect(Math.abs(reported()[0]!.duration - 60 - extraSeconds)).toBeLessThanOrEqual(1)
})

test("a repetition is reported as another viewing, and short viewings aren't reported", () => {
  const song = open('Albums')
  for (const seconds of [180, 180, 20]) {
    song.play(seconds)
    song.emit('ended', {})
    song.moveTo(0)
  }
  song.end()
  expect(reported().map(({ duration, position }) => [duration, position])).toEqual([
    [180, 180],
    [180, 180],
  ])
})

test.each([
  ['Channels', true],
  ['CatchupTV', false],
  ['Movies', false],
])('a viewing of %s is reported as live: %s', (contentType, isLive) => {
  const { play, end } = open(contentType)
  play(21)
  end()
  expect(reported()).toMatchObject([{ isLive, position: 21, total: 5000 }])
})
