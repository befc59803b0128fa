/*
 * Starts one demo server for all tests and checks over HTTP that playlists, manifests, subtitles
 * and segments agree about time. The clock is set to the same noon before each test, so the
 * expected times of channels are fixed. Most playlist tests go through a helper that follows a
 * master playlist to its tracks and sums up the video's segments.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createDemoServer } from '../server'

const operator = createDemoServer()
let address: string

// Port 0 lets the system choose a free port, so the address is known only after listening has
// begun.
beforeAll(async () => {
  ;({ address } = await operator.listen(0))
})
afterAll(() => operator.close())

/**
 * In seconds, like the times in the playlists. Months count from 0, so 2 is March. Noon is a
 * multiple of 4 seconds, which puts it exactly on the edge of a segment.
 */
const NOON = Date.UTC(2026, 2, 5, 12) / 1000
beforeEach(() => {
  // Only the date is faked. Timers stay real, because the requests to the server depend on them.
  vi.useFakeTimers({ toFake: ['Date'], now: NOON * 1000 })
})

const get = async (path: string) => {
  const response = await fetch(address + path)
  // Comparing pairs makes a failure show the path along with the status.
  expect([path, response.status]).toEqual([path, 200])
  return response
}

// Reads the master playlist at `path` and the playlists that it refers to. Returns the one of the video.
async function readVideoPlaylist(path: string) {
  const master = await (await get(path)).text()
  // Matches the lines that aren't tags, and the URI attributes of the audio tracks. The audio
  // tracks come first in the master playlist, so the video is the last of the three.
  const tracks = [...master.matchAll(/^[^#\n].*$|URI="([^"]+)"/gm)].map(([line, uri]) => uri ?? line)
  const lists = await Promise.all(tracks.map(async track => (await get(path.replace(/[^/]+$/, track))).text()))
  // Films have no date in their playlist, so their `start` is NaN.
  const [english, german, video] = lists.map(text => ({
    text,
    segments: [...text.matchAll(/#EXTINF:([\d.]+),\n(.+)/g)].map(([, seconds, uri]) => ({
      seconds: Number(seconds),
      uri: uri!,
    })),
    start: Date.parse(/DATE-TIME:(.+)/.exec(text)?.[1] ?? '') / 1000,
    ended: text.includes('#EXT-X-ENDLIST'),
  }))
  expect([english!.segments.length, german!.segments.length]).toEqual([video!.segments.length, video!.segments.length])
  return { ...video!, seconds: video!.segments.reduce((sum, { seconds }) => sum + seconds, 0) }
}

// 61 seconds don't divide evenly: the last of the 16 segments lasts 1 second, and the 16th cue
// covers it.
test.each([30, 61, 5700])('a film of %i seconds has video, thumbnails and subtitles of that length', async seconds => {
  const folder = `/media/vod/coast/${seconds}`
  expect(await readVideoPlaylist(`${folder}/master.m3u8`)).toMatchObject({ seconds, ended: true })
  const end = new Date(seconds * 1000).toISOString().slice(11, -1)
  expect(await (await get(`${folder}/thumbnails.vtt`)).text()).toContain(`--> ${end}\nthumbnails.jpg#xywh=`)
  expect((await get(`${folder}/thumbnails.jpg`)).headers.get('content-type')).toBe('image/jpeg')
  for (const track of ['subtitles-en', 'subtitles-de', 'captions-en']) {
    const cues = (await (await get(`${folder}/${track}.vtt`)).text()).match(/-->/g)
    expect(cues).toHaveLength(Math.ceil(seconds / 4))
  }
})

test('time stamps continue when the clip repeats', async () => {
  const startOf = async (number: number) => {
    const segment = Buffer.from(await (await get(`/media/segments/coast/${number}.m4s`)).arrayBuffer())
    // The box type takes 4 bytes, its version and flags another 4, and then the 64-bit decode time
    // follows. It counts 32000 ticks per second.
    return { time: Number(segment.readBigUInt64BE(segment.indexOf('tfdt') + 8)) / 32000, size: segment.length }
  }
  const first = await startOf(1)
  expect(first.time).toBe(4)
  expect(await startOf(16)).toEqual({ time: 64, size: first.size })
  // Channels number their segments by Unix time, so this number belongs to a present-day date. Its
  // tick count doesn't fit into 32 bits.
  expect((await startOf(443_000_000)).time).toBe(1_772_000_000)
})

test('the playlist of a live channel covers the last minute, and moves with the clock', async () => {
  const live = '/media/live/studio/ch1/index.m3u8'
  const before = await readVideoPlaylist(live)
  expect(before).toMatchObject({ start: NOON - 60, seconds: 60, ended: false })
  // After 9 seconds, only two more segments of 4 seconds are complete. The window moves by 8
  // seconds, and the former third segment becomes the first.
  vi.setSystemTime((NOON + 9) * 1000)
  const after = await readVideoPlaylist(live)
  expect(after).toMatchObject({ start: NOON - 52, seconds: 60 })
  expect(after.segments[0]).toEqual(before.segments[2])
})

// The running programme would last until 3000 seconds after noon, but its playlist stops at the
// present. A span up to `now` has no planned end at all.
test.each([
  ['a past programme', 'index', `${NOON - 90_000}-3600`, { start: NOON - 90_000, seconds: 3600, ended: true }],
  ['a running programme up to now', 'index', `${NOON - 600}-3600`, { start: NOON - 600, seconds: 600, ended: false }],
  [
    'everything since the viewer has paused',
    'video',
    `${NOON - 1200}-now`,
    { start: NOON - 1200, seconds: 1200, ended: false },
  ],
])('a catch-up playlist covers %s', async (_, name, span, expected) => {
  expect(await readVideoPlaylist(`/media/live/city/ch2/${name}-${span}.m3u8`)).toMatchObject(expected)
})

test('catch-up and live streams also have a DASH manifest', async () => {
  const past = await (await get(`/media/live/city/ch2/index-${NOON - 90_000}-3600.mpd`)).text()
  expect(past).toContain('type="static" mediaPresentationDuration="PT3600S"')
  // Segments are numbered by Unix time divided by their 4 seconds, so the manifest starts at the
  // programme's own number.
  expect(past).toContain(`startNumber="${(NOON - 90_000) / 4}"`)
  expect(await (await get('/media/live/city/ch2/index.mpd')).text()).toContain('type="dynamic"')
})

// Covers unknown clips and tracks, a film that is too long, and a programme that hasn't started.
// `constructor` exists on every ordinary object, so a plain lookup by name would find it. Fetch
// leaves `%2f` encoded, so this path reaches the server as written.
test.each([
  '/media/vod/none/60/master.m3u8',
  '/media/vod/coast/999999/master.m3u8',
  '/media/vod/coast/60/lines.vtt',
  '/media/vod/coast/60/constructor.vtt',
  `/media/live/city/ch2/index-${NOON + 600}-3600.m3u8`,
  '/media/segments/..%2f..%2fmedia%2fclips%2fcoast/start.mp4',
  '/media/segments/coast.mp4/1.m4s',
  '/media/lines.json',
])('a request for %s gets the status 404', async path => {
  // Calls `fetch` directly, because `get` expects the status 200.
  expect((await fetch(address + path)).status).toBe(404)
})
