// Creates HLS playlists and DASH manifests for clips that repeat endlessly. All times are in seconds.
import { SEGMENT_SECONDS } from './segments'

/** The time that a playlist covers. */
export type Span = {
  /** 0 for films, Unix time for channels. */
  start: number
  end: number
  /**
   * `past` is a programme that has ended, `growing` one that is still running, and `sliding` the last minute of a
   * channel.
   */
  kind: 'onDemand' | 'past' | 'growing' | 'sliding'
}

const WINDOW_SECONDS = 60

const VIDEO = { codecs: 'avc1.4d401e', bandwidth: 140_000, width: 640, height: 360 }
const AUDIO = { codecs: 'mp4a.40.2', bandwidth: 58_000, rate: 32000 }
const AUDIO_TRACKS = [
  { language: 'en', name: 'English' },
  { language: 'de', name: 'Deutsch' },
]

const wholeSegments = (time: number) => Math.floor(time / SEGMENT_SECONDS) * SEGMENT_SECONDS

/** The time that a channel's playlist covers at `now`: the last minute, or a part of the past from `start` on. */
export function channelSpan(now: number, start?: number, seconds?: number): Span {
  const latest = wholeSegments(now)
  if (start === undefined) return { start: latest - WINDOW_SECONDS, end: latest, kind: 'sliding' }
  const end = seconds === undefined ? Number.POSITIVE_INFINITY : start + seconds
  const first = wholeSegments(start)
  return end <= latest ? { start: first, end, kind: 'past' } : { start: first, end: latest, kind: 'growing' }
}

/** `address` returns the URL of a track's playlist by the track's name ("picture", "sound-en"). */
export function masterPlaylist(address: (track: string) => string): string {
  const audioTracks = AUDIO_TRACKS.map(
    ({ language, name }, index) =>
      `#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="sound",LANGUAGE="${language}",NAME="${name}",DEFAULT=${index ? 'NO' : 'YES'},AUTOSELECT=YES,URI="${address(`sound-${language}`)}"`,
  )
  const { codecs, bandwidth, width, height } = VIDEO
  const attributes = `BANDWIDTH=${bandwidth + AUDIO.bandwidth},CODECS="${codecs},${AUDIO.codecs}",RESOLUTION=${width}x${height},FRAME-RATE=25`
  return `${['#EXTM3U', '#EXT-X-VERSION:7', ...audioTracks, `#EXT-X-STREAM-INF:${attributes},AUDIO="sound",CLOSED-CAPTIONS=NONE`, address('picture')].join('\n')}\n`
}

const PLAYLIST_TYPES = { onDemand: 'VOD', past: 'VOD', growing: 'EVENT', sliding: undefined }

export function trackPlaylist(clip: string, { start, end, kind }: Span): string {
  // The streaming library takes "m4s" in an audio playlist for video, and fails when it finds audio in it.
  const extension = clip.startsWith('sound-') ? 'm4a' : 'm4s'
  const segments: string[] = []
  for (let time = start; time < end; time += SEGMENT_SECONDS) {
    const seconds = Math.min(SEGMENT_SECONDS, end - time)
    segments.push(`#EXTINF:${seconds},`, `/media/segments/${clip}/${time / SEGMENT_SECONDS}.${extension}`)
  }
  const type = PLAYLIST_TYPES[kind]
  const lines = [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${SEGMENT_SECONDS}`,
    `#EXT-X-MEDIA-SEQUENCE:${start / SEGMENT_SECONDS}`,
    type && `#EXT-X-PLAYLIST-TYPE:${type}`,
    `#EXT-X-MAP:URI="/media/segments/${clip}/start.mp4"`,
    kind !== 'onDemand' && `#EXT-X-PROGRAM-DATE-TIME:${new Date(start * 1000).toISOString()}`,
    ...segments,
    (kind === 'onDemand' || kind === 'past') && '#EXT-X-ENDLIST',
  ]
  return `${lines.filter(Boolean).join('\n')}\n`
}

export function dashManifest(clip: string, { start, end, kind }: Span): string {
  const isLive = kind === 'growing' || kind === 'sliding'
  // The manifest of a live channel counts segments from 1970, so that it stays the same. The others count from their
  // start.
  const countFrom = kind === 'sliding' ? 0 : start
  const template = (track: string) =>
    `<SegmentTemplate duration="${SEGMENT_SECONDS}" startNumber="${countFrom / SEGMENT_SECONDS}" presentationTimeOffset="${countFrom}" initialization="/media/segments/${track}/start.mp4" media="/media/segments/${track}/$Number$.m4s"/>`
  const typeAndDuration = isLive
    ? `type="dynamic" availabilityStartTime="${new Date(countFrom * 1000).toISOString()}" minimumUpdatePeriod="PT60S"${kind === 'sliding' ? ` timeShiftBufferDepth="PT${WINDOW_SECONDS}S"` : ''}`
    : `type="static" mediaPresentationDuration="PT${end - start}S"`
  const audioTracks = AUDIO_TRACKS.map(
    ({ language }) =>
      `<AdaptationSet contentType="audio" mimeType="audio/mp4" lang="${language}" segmentAlignment="true">${template(`sound-${language}`)}<Representation id="${language}" codecs="${AUDIO.codecs}" bandwidth="${AUDIO.bandwidth}" audioSamplingRate="${AUDIO.rate}"/></AdaptationSet>`,
  )
  const { codecs, bandwidth, width, height } = VIDEO
  return `<?xml version="1.0" encoding="utf-8"?>
<MPD xmlns="urn:mpeg:dash:schema:mpd:2011" profiles="urn:mpeg:dash:profile:isoff-live:2011" minBufferTime="PT4S" ${typeAndDuration}>
<Period id="1" start="PT0S">
<AdaptationSet contentType="video" mimeType="video/mp4" segmentAlignment="true">${template(clip)}<Representation id="picture" codecs="${codecs}" bandwidth="${bandwidth}" width="${width}" height="${height}" frameRate="25"/></AdaptationSet>
${audioTracks.join('\n')}
</Period>
</MPD>
`
}
