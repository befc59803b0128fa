import { afterEach, expect, test, vi } from 'vitest'
import { parseExternalFilm } from './externalFilm'
import { streamWithoutAds } from './titleStream'
import type { VideoTitle } from './videoTitle'

const MP4 = { container: 'MP4', src: 'https://h.test/film.mp4' }
const DASH = { type: 'application/dash+xml', src: 'https://h.test/film?id=1' }
const HLS = { type: 'application/x-mpegURL', src: 'http://h.test/film?id=2' }

afterEach(() => vi.unstubAllGlobals())

test.each([
  [
    'HLS is preferred, and requested over HTTPS',
    [MP4, DASH, HLS],
    { url: 'https://h.test/film?id=2', type: 'application/x-mpegurl' },
  ],
  ['DASH is preferred to a plain file', [MP4, DASH], { url: DASH.src, type: DASH.type }],
  [
    'a plain file is used if there is no stream',
    [{ src: 'rtmp://h.test/film.mp4' }, MP4],
    { url: MP4.src, type: 'video/mp4' },
  ],
])('%s', (_, sources, expected) => {
  expect(parseExternalFilm({ sources })).toMatchObject(expected)
})

test.each([{}, { sources: 'none' }, { sources: [null, { src: 'javascript:alert(1)' }] }])(
  'the response %o has nothing to play',
  response => {
    expect(parseExternalFilm(response)).toBeUndefined()
  },
)

test('the address, subtitles and thumbnails of an externally hosted film are looked up when it starts', async () => {
  const text_tracks = [
    { kind: 'metadata', src: 'http://h.test/thumbs.vtt' },
    { kind: 'subtitles', src: 'https://h.test/en.vtt', label: 'English', srclang: 'en' },
  ]
  const fetch = vi.fn(async () => Response.json({ sources: [HLS], text_tracks }))
  vi.stubGlobal('fetch', fetch)
  const external = { type: 'brightcove', api: 'https://h.test/lookup', headers: [['Accept', 'application/json']] }
  const unit = { _id: 'm', streams: { url: 'external', external } }
  const stream = await streamWithoutAds({ type: 'Movies', item: unit, unit } as unknown as VideoTitle)
  expect(fetch).toHaveBeenCalledWith(external.api, expect.objectContaining({ headers: external.headers }))
  expect(stream).toMatchObject({
    url: 'https://h.test/film?id=2',
    contentType: 'Movies',
    external: {
      thumbnails: 'https://h.test/thumbs.vtt',
      external_subtitles: [{ url: 'https://h.test/en.vtt', language: 'English', iso2: 'en' }],
    },
  })
})
