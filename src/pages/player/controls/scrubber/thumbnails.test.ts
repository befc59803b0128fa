/*
 * Checks the way from a playback time to a cue, from a cue's content to an image URL with an
 * optional tile, and the limits on the size of a sheet by platform. The cues are built in memory,
 * and no image is loaded.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../../base/app/deployment/platform.fixture'
import { getCueIndexAtTime, getThumbnailImageForCue } from './thumbnails'

afterAll(() => void vi.unstubAllGlobals())

/**
 * The cues last ten seconds each and follow one another from 10 s on, so time 0 lies before the
 * first.
 */
const cuesOf = (count: number, content: (at: number) => string) =>
  Array.from({ length: count }, (_, at) => ({ startTime: 10 + at * 10, endTime: 20 + at * 10, content: content(at) }))

test('the thumbnail at a position is the last one that has started', () => {
  const cues = cuesOf(3, () => '')
  expect([0, 10, 19.9, 20, 500].map(time => getCueIndexAtTime(cues, time))).toEqual([0, 0, 0, 1, 2])
})

const tile = { x: 320, y: 90, w: 160, h: 90 }

test.each([
  ['sheet 1.jpg#xywh=320,90,160,90 ', { url: 'https://cdn.test/film/sheet%201.jpg', tile }],
  ['https://other.test/s.jpg#xywh=320,90,160,90', { url: 'https://other.test/s.jpg', tile }],
  ['../sheets/s.jpg#xywh=320,90,160,90', { url: 'https://cdn.test/sheets/s.jpg', tile }],
  ['https://other.test/whole.jpg', { url: 'https://other.test/whole.jpg' }],
  ['https://', undefined],
  ['', undefined],
])('the cue "%s" shows %o', (content, thumbnail) => {
  const cue = { startTime: 0, endTime: 1, content }
  expect(getThumbnailImageForCue(cue, 'https://cdn.test/film/thumbs.vtt?token=1')).toEqual(thumbnail)
})

test.each([
  ['androidtv', 719, 1, true],
  ['androidtv', 720, 1, false],
  ['tizen', 479, 1, true],
  ['tizen', 480, 1, false],
  ['tizen', 1000, 10, true],
  ['web', 1000, 1, true],
])('on %s, %d tiles in %d sheets are usable: %s', async (platform, tiles, sheets, isUsable) => {
  stubPlatform(platform)
  const { checkThumbnailUsability } = await import('./thumbnails')
  // In a single sheet 719 tiles make 719 * 160 * 90 = 10,353,600 pixels, below the limit of 57,600
  // * 180 = 10,368,000, which 720 tiles reach exactly. With ten sheets the first and last cues
  // differ in URL, so the size isn't checked.
  const cues = cuesOf(tiles, at => `${at % sheets}.jpg#xywh=${at * 160},0,160,90`)
  expect(checkThumbnailUsability(cues)).toBe(isUsable)
})
