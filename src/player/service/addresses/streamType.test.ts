import { expect, test } from 'vitest'
import { getStreamTypeCasting } from './streamType'

// As HLS, a plain file ends in an error.
test.each([
  ['FILM.MP4', /^video\//],
  ['film.MP4?version=2.m3u8', /^video\//],
  ['film.m4v', /^video\//],
  ['film.webm#t=10', /^video\//],
  ['MANIFEST.MPD', /dash/],
  ['live/stream', /mpegurl/],
])('%s plays as what it is, however its editor has named it', (name, type) => {
  expect(getStreamTypeCasting(`https://cdn.test/${name}`)).toMatch(type)
})
