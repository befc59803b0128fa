import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { registerAdapters } from '../../../content/adapters/registerAdapters'
import { Reporting, type ViewingReport } from '../../../diagnostics/service/reports/Reporting'
import { createMediaEvents } from '../media/mediaEvents'
import type { AdFacts } from '../media/mediaTypes'
import { reportWatchTime } from './playbackReports'

const content = { contentType: 'Movie', mainType: 'Movies', id: 'a', name: 'A', subname: '', provider: '' } as const
const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
const reported = () => sendReport.mock.calls.map(([, data]) => data as ViewingReport)

beforeAll(registerAdapters)
beforeEach(() => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  sendReport.mockClear()
})

/** A player of which a viewing is measured. */
function open(contentType = 'Movies') {
  const { add: addEventListener, remove: removeEventListener, emit } = createMediaEvents()
  const handle = { addEventListener, removeEventListener, currentTime: 0, duration: 5000 }
  const pass = (seconds: number) => void vi.advanceTimersByTime(seconds * 1000)
  const goTo = (place: number) => {
    handle.currentTime = place
    emit('timeupdate', { currentTime: place })
  }
  const end = reportWatchTime(handle, { contentType }, content, 20)
  return {
    emit,
    pass,
    goTo,
    end,
    play(seconds: number) {
      emit('playing', {})
      for (let second = 0; second < seconds; second += 0.25) {
        pass(0.25)
        goTo(handle.currentTime + 0.25)
      }
    },
    showAd(seconds: number) {
      const tell = (subType: 'adbegin' | 'updateadbreak' | 'adend', ad: AdFacts = {}) =>
        emit('adevent', { subType, ad })
      tell('adbegin')
      emit('playing', {})
      for (let second = 1; second < seconds; second += 1) {
        pass(1)
        tell('updateadbreak', { maxDuration: seconds, remainingDuration: seconds - second })
      }
      pass(1)
      tell('adend')
      emit('adevent', { subType: 'adbreakend', ad: {} })
    },
  }
}
type Film = ReturnType<typeof open>

test.each<[what: string, between: (film: Film) => void, more?: number]>([
  [
    'a pause, and another place chosen in it',
    ({ emit, pass, goTo }) => {
      emit('pause', {})
      pass(3600)
      goTo(2000)
      pass(3600)
    },
  ],
  [
    'a line that stalls, and places tried meanwhile',
    ({ emit, pass, goTo }) => {
      emit('waiting', {})
      for (const place of [500, 1000, 1500]) {
        pass(60)
        goTo(place)
      }
    },
  ],
  [
    'an error box',
    ({ emit, pass }) => {
      emit('error', { error: { errorCode: '1002', errorMessage: 'HTTP_ERROR' } })
      pass(3600)
    },
  ],
  ['a sleep of which nobody is told', ({ pass }) => pass(8 * 3600)],
  ['a jump', ({ goTo }) => goTo(4000)],
  ['an ad', film => film.showAd(15), 15],
])('%s adds only what ran', (_, between, more = 0) => {
  const film = open()
  film.play(30)
  between(film)
  film.play(30)
  film.end()
  expect(reported()).toHaveLength(1)
  expect(Math.abs(reported()[0]!.duration - 60 - more)).toBeLessThanOrEqual(1)
})

test('what plays again after its end is another viewing, and no short one is reported', () => {
  const song = open('Albums')
  for (const seconds of [180, 180, 20]) {
    song.play(seconds)
    song.emit('ended', {})
    song.goTo(0)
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
