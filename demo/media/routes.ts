/*
 * Answers the URLs of streams: playlists, subtitles, thumbnails and the segments they refer to.
 * The on-demand and live routes turn the numbers in a path into a span of time, from which
 * `streamFile` builds the playlist. A handler returns undefined for what it does not have. The
 * signed route receives `streamRoutes` itself, so a path with a valid token ends in the same
 * handlers as one without.
 */
import { readFileInFolder } from '../files'
import type { DemoResponse, DemoRoute } from '../http'
import { mimeTypeOf } from '../http'
import { adRoutes } from './ads'
import { audioRoutes } from './audio'
import { channelSpan, dashManifest, masterPlaylist, type Span, trackPlaylist } from './playlists'
import { protectedFilmRoutes } from './protectedFilm'
import { CLIPS_FOLDER, isClip, readInitSegment, readSegment } from './segments'
import { signedStreamRoute } from './signedStreams'
import { SUBTITLE_LINES, subtitleTrack, thumbnailTrack } from './subtitles'

/**
 * A span of exactly 24 hours still passes, one second more does not.
 */
const MAX_STREAM_SECONDS = 24 * 3600
const cached = { 'Cache-Control': 'public, max-age=3600' }

/**
 * Lets callers pass on the result of a read unchecked: a missing file stays undefined. An empty
 * string still counts as a body.
 */
const file = (type: string, body: Buffer | string | undefined, headers: Record<string, string> = cached) =>
  body === undefined ? undefined : { type: mimeTypeOf(type), headers, body }

// The application changes these file names in a stream's URL for pause and catch-up. Track playlists have other names.
const STREAM_NAMES = ['master', 'index', 'video', 'mono', 'Manifest']

/**
 * The time suffix must reach the track playlists, or they would describe another span than the
 * master: with "-1700-60", the track "picture" is linked as "picture-1700-60.m3u8".
 */
function streamFile(clip: string, name: string, type: string, span: Span, timeSuffix = ''): DemoResponse | undefined {
  // Playlists of these spans change with time, so a cached copy would hide newer segments.
  const headers = span.kind === 'growing' || span.kind === 'sliding' ? { 'Cache-Control': 'no-store' } : cached
  if (span.end - span.start > MAX_STREAM_SECONDS) return undefined
  if (type === 'mpd') return STREAM_NAMES.includes(name) ? file('.mpd', dashManifest(clip, span), headers) : undefined
  if (STREAM_NAMES.includes(name))
    return file(
      '.m3u8',
      masterPlaylist(track => `${track}${timeSuffix}.m3u8`),
      headers,
    )
  if (name === 'picture') return file('.m3u8', trackPlaylist(clip, span), headers)
  // The name replaces the clip here, so all clips share the same sound.
  if (name === 'sound-en' || name === 'sound-de') return file('.m3u8', trackPlaylist(name, span), headers)
  return undefined
}

const streamRoutes: DemoRoute[] = [
  ...audioRoutes,
  {
    path: /^\/media\/vod\/([a-z]+)\/(\d+)\/([\w-]+)\.(m3u8|mpd)$/,
    // The path takes any number of digits. A number too long for `Number` becomes Infinity, which
    // the limit in `streamFile` refuses.
    respond: async (_, clip = '', seconds, name = '', type = '') => {
      const span: Span = { start: 0, end: Number(seconds), kind: 'onDemand' }
      return (await isClip(clip)) ? streamFile(clip, name, type, span) : undefined
    },
  },
  {
    path: /^\/media\/vod\/([a-z]+)\/(\d{1,5})\/([\w-]+)\.vtt$/,
    // Five digits bound the work: 99999 seconds make 25000 cues.
    respond: (_, _clip, seconds, name = '') => {
      if (name === 'thumbnails') return file('.vtt', thumbnailTrack(Number(seconds)))
      const texts = SUBTITLE_LINES.get(name)
      return texts && file('.vtt', subtitleTrack(texts, Number(seconds)))
    },
  },
  {
    path: /^\/media\/vod\/([a-z]+)\/\d+\/thumbnails\.jpg$/,
    respond: async (_, clip) => file('.jpg', await readFileInFolder(CLIPS_FOLDER, `${clip}.jpg`)),
  },
  {
    path: /^\/media\/live\/([a-z]+)\/[\w-]+\/([A-Za-z]+(?:-[a-z]+)?)(-(\d+)-(\d+|now))?\.(m3u8|mpd)$/,
    respond: async (_, clip = '', name = '', timeSuffix, start, seconds, type = '') => {
      const now = Date.now() / 1000
      // Without a time suffix `Number(start)` is NaN, and the comparison is false, so the plain
      // live stream passes.
      if (!(await isClip(clip)) || Number(start) > now) return undefined
      const span = timeSuffix
        ? channelSpan(now, Number(start), seconds === 'now' ? undefined : Number(seconds))
        : channelSpan(now)
      return streamFile(clip, name, type, span, timeSuffix)
    },
  },
  {
    path: /^\/media\/segments\/([\w-]+)\/start\.mp4$/,
    respond: async (_, clip = '') => file('.mp4', await readInitSegment(clip)),
  },
  {
    path: /^\/media\/segments\/([\w-]+)\/(\d{1,10})\.(m4[as])$/,
    respond: async (_, clip = '', number, type) => file(`.${type}`, await readSegment(clip, Number(number))),
  },
]

export const mediaRoutes = [...streamRoutes, signedStreamRoute(streamRoutes), ...protectedFilmRoutes, ...adRoutes]
