import { expect, test } from 'vitest'
import { getCatchupLiveTVStream, getCatchupTVRecordingStream } from './catchup'

const program = { s: 1000, e: 4600 }
const pausable = { interactivetv: { pausetv_enabled: true } }

test.each([
  ['index.m3u8', 'index-1000-now.m3u8', 'index-1000-3600.m3u8?ignore_gaps=true'],
  ['mono.m3u8', 'mono-1000-now.m3u8', 'index-1000-3600.m3u8?ignore_gaps=true'],
  ['video.m3u8?token=t', 'video-1000-now.m3u8?token=t', 'index-1000-3600.m3u8?token=t&ignore_gaps=true'],
  ['index.mpd', 'index-1000-now.mpd', 'index-1000-3600.mpd?ignore_gaps=true'],
  ['Manifest.mpd', 'index-1000-now.mpd', 'index-1000-3600.mpd?ignore_gaps=true'],
  ['master.m3u8', 'master.m3u8', 'master.m3u8?ignore_gaps=true'],
])('the live address %s becomes %s for pausing and %s for catch-up', (live, paused, past) => {
  expect(getCatchupLiveTVStream(pausable, program, `/one/${live}`)).toBe(`/one/${paused}`)
  expect(getCatchupTVRecordingStream(program, `/one/${live}`)).toBe(`/one/${past}`)
})

test("a channel that can't be paused, or has nothing on air, keeps its address", () => {
  expect(getCatchupLiveTVStream({}, program, '/index.m3u8')).toBe('/index.m3u8')
  expect(getCatchupLiveTVStream(pausable, null, '/index.m3u8')).toBe('/index.m3u8')
})
