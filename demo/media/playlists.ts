// Playlists over the endless clips, in HLS and in DASH. All times are seconds.
import { SEGMENT_SECONDS } from './segments'

/** The part of a stream that a playlist covers. */
export type Span = {
  /** On demand from 0; on channels in unix time. */
  start: number
  end: number
  /** On demand nothing has a date. A growing span gets longer, and a sliding one also forgets its beginning. */
  kind: 'onDemand' | 'past' | 'growing' | 'sliding'
}

const WINDOW_SECONDS = 60

const PICTURE = { codecs: 'avc1.4d401e', bandwidth: 140_000, width: 640, height: 360 }
const SOUND = { codecs: 'mp4a.40.2', bandwidth: 58_000, rate: 32000 }
const SOUNDS = [
  { language: 'en', name: 'English' },
  { language: 'de', name: 'Deutsch' },
]

const wholeSegments = (time: number) => Math.floor(time / SEGMENT_SECONDS) * SEGMENT_SECONDS

/** What a channel has to offer at `now`: its last minute, or everything from `start` on for at most `seconds`. */
export function channelSpan(now: number, start?: number, seconds?: number): Span {
  const latest = wholeSegments(now)
  if (start === undefined) return { start: latest - WINDOW_SECONDS, end: latest, kind: 'sliding' }
  const end = seconds === undefined ? Number.POSITIVE_INFINITY : start + seconds
  const first = wholeSegments(start)
  return end <= latest ? { start: first, end, kind: 'past' } : { start: first, end: latest, kind: 'growing' }
}

/** `address` leads from the name of a track ("picture", "sound-en") to its playlist. */
export function masterPlaylist(address: (track: string) => string): string {
  const sounds = SOUNDS.map(
    ({ language, name }, index) =>
      `#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="sound",LANGUAGE="${language}",NAME="${name}",DEFAULT=${index ? 'NO' : 'YES'},AUTOSELECT=YES,URI="${address(`sound-${language}`)}"`,
  )
  const { codecs, bandwidth, width, height } = PICTURE
  const facts = `BANDWIDTH=${bandwidth + SOUND.bandwidth},CODECS="${codecs},${SOUND.codecs}",RESOLUTION=${width}x${height},FRAME-RATE=25`
  return `${['#EXTM3U', '#EXT-X-VERSION:7', ...sounds, `#EXT-X-STREAM-INF:${facts},AUDIO="sound",CLOSED-CAPTIONS=NONE`, address('picture')].join('\n')}\n`
}

const PLAYLIST_TYPES = { onDemand: 'VOD', past: 'VOD', growing: 'EVENT', sliding: undefined }

export function trackPlaylist(clip: string, { start, end, kind }: Span): string {
  // In a playlist of sound alone, the streaming library takes "m4s" for a picture, and stumbles when it learns better.
  const ending = clip.startsWith('sound-') ? 'm4a' : 'm4s'
  const segments: string[] = []
  for (let at = start; at < end; at += SEGMENT_SECONDS) {
    const seconds = Math.min(SEGMENT_SECONDS, end - at)
    segments.push(`#EXTINF:${seconds},`, `/media/segments/${clip}/${at / SEGMENT_SECONDS}.${ending}`)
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
  const open = kind === 'growing' || kind === 'sliding'
  // A sliding manifest counts from 1970, so that it never changes; all others from their start.
  const zero = kind === 'sliding' ? 0 : start
  const template = (track: string) =>
    `<SegmentTemplate duration="${SEGMENT_SECONDS}" startNumber="${zero / SEGMENT_SECONDS}" presentationTimeOffset="${zero}" initialization="/media/segments/${track}/start.mp4" media="/media/segments/${track}/$Number$.m4s"/>`
  const length = open
    ? `type="dynamic" availabilityStartTime="${new Date(zero * 1000).toISOString()}" minimumUpdatePeriod="PT60S"${kind === 'sliding' ? ` timeShiftBufferDepth="PT${WINDOW_SECONDS}S"` : ''}`
    : `type="static" mediaPresentationDuration="PT${end - start}S"`
  const sounds = SOUNDS.map(
    ({ language }) =>
      `<AdaptationSet contentType="audio" mimeType="audio/mp4" lang="${language}" segmentAlignment="true">${template(`sound-${language}`)}<Representation id="${language}" codecs="${SOUND.codecs}" bandwidth="${SOUND.bandwidth}" audioSamplingRate="${SOUND.rate}"/></AdaptationSet>`,
  )
  const { codecs, bandwidth, width, height } = PICTURE
  return `<?xml version="1.0" encoding="utf-8"?>
<MPD xmlns="urn:mpeg:dash:schema:mpd:2011" profiles="urn:mpeg:dash:profile:isoff-live:2011" minBufferTime="PT4S" ${length}>
<Period id="1" start="PT0S">
<AdaptationSet contentType="video" mimeType="video/mp4" segmentAlignment="true">${template(clip)}<Representation id="picture" codecs="${codecs}" bandwidth="${bandwidth}" width="${width}" height="${height}" frameRate="25"/></AdaptationSet>
${sounds.join('\n')}
</Period>
</MPD>
`
}
