import { expect, test } from 'vitest'
import { buildContentTracks, buildThumbnailTrack } from './sideLoadedTracks'

test.each([
  ['https://cdn.test/a b.vtt', 'https://cdn.test/a%20b.vtt'],
  ['http://localhost:8080/a.vtt', 'http://localhost:8080/a.vtt'],
  ['http://localhost.cdn.test/a.vtt', undefined],
  ['http://cdn.test/a.vtt', undefined],
  ['javascript:alert(1)', undefined],
])('the file %s is requested as %s', (url, src) => {
  expect(buildThumbnailTrack(url)?.src).toBe(src)
})

test('entries without a file are left out, and those without a language get a default label', () => {
  const streams = {
    external_subtitles: [{ language: 'English' }],
    external_closedcaptions: [{ url: 'https://c.test/c' }],
  }
  expect(buildContentTracks(streams, { thumbnails: 'https://c.test/t' }).map(({ label }) => label)).toEqual([
    'thumbnails',
    'Caption',
  ])
})
