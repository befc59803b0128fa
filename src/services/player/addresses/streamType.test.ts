import { expect, test } from 'vitest'
import { getStreamTypeCasting } from './streamType'

// Without a known extension the type is HLS, with which a plain file would fail.
test.each([
  ['FILM.MP4', /^video\//],
  ['film.MP4?version=2.m3u8', /^video\//],
  ['film.m4v', /^video\//],
  ['film.webm#t=10', /^video\//],
  ['MANIFEST.MPD', /dash/],
  ['live/stream', /mpegurl/],
])('the address %s has the type %s', (name, type) => {
  expect(getStreamTypeCasting(`https://cdn.test/${name}`)).toMatch(type)
})
