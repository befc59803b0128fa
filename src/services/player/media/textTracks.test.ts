import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SideLoadedTrack } from './mediaTypes'
import type { Subtitles } from './subtitles'
import { createTextTracks } from './textTracks'
// The tests' clock can't wait for a module that still has to load.
import './webVtt'

const FILE = 'WEBVTT\n\n00:01.000 --> 00:02.000\nHello'
const trackIn = (language: string): SideLoadedTrack => ({
  default: false,
  src: `https://host.test/${language}.vtt`,
  label: language,
  kind: 'subtitles',
  format: 'webvtt',
  language,
})

let status = 200
let body = FILE
const request = vi.fn(async (_address: string) => ({
  ok: status === 200,
  status,
  // Some services label plain text as HTML.
  headers: new Headers({ 'Content-Type': 'text/html' }),
  text: async () => body,
}))
const requestsWithin = async (minutes: number) => {
  request.mockClear()
  await vi.advanceTimersByTimeAsync(minutes * 60_000)
  return request.mock.calls.map(([address]) => address.slice(-6, -4))
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', request)
  status = 200
  body = FILE
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function showEnglish() {
  const setCues = vi.fn<Subtitles['setCues']>()
  const tracks = createTextTracks({ setCues } as Partial<Subtitles> as Subtitles, () => undefined, vi.fn())
  tracks.reset([trackIn('en'), trackIn('de')])
  const [english, german] = tracks.list().map(({ uid }) => uid)
  const show = (uid: number | undefined) => tracks.show(uid)
  show(english)
  return { tracks, show, english, german, shownText: () => setCues.mock.lastCall?.[0][0]?.content }
}

test.each([503, 403, 404])('subtitles whose file fails with %i for 20 seconds show afterwards', async failure => {
  status = failure
  const { shownText } = showEnglish()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(shownText()).toBeUndefined()
  status = 200
  await vi.advanceTimersByTimeAsync(30_000)
  expect(shownText()).toBe('Hello')
  expect(await requestsWithin(10)).toEqual([])
})

test.each(['', '<h1>Busy</h1>'])('subtitles show after the server has once sent "%s" as HTML', async html => {
  body = html
  const { shownText } = showEnglish()
  await vi.advanceTimersByTimeAsync(0)
  body = FILE
  await vi.advanceTimersByTimeAsync(30_000)
  expect(shownText()).toBe('Hello')
})

test('a file without cues is not requested again', async () => {
  body = 'WEBVTT'
  showEnglish()
  expect(await requestsWithin(10)).toEqual([])
})

test('a missing file is requested a few times, and again when the viewer chooses its track again', async () => {
  status = 404
  const { show, english, shownText } = showEnglish()
  expect((await requestsWithin(60)).length).toBeLessThan(6)
  expect(await requestsWithin(60)).toEqual([])
  status = 200
  show(english)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownText()).toBe('Hello')
})

test('a failing file is no longer requested once another language or title is chosen', async () => {
  status = 503
  const { tracks, show, german } = showEnglish()
  await vi.advanceTimersByTimeAsync(1000)
  show(german)
  expect(new Set(await requestsWithin(5))).toEqual(new Set(['de']))
  show(undefined)
  expect(await requestsWithin(5)).toEqual([])
  show(german)
  await vi.advanceTimersByTimeAsync(1000)
  tracks.reset([trackIn('en')])
  expect(await requestsWithin(5)).toEqual([])
})
