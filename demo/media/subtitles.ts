// Creates the subtitle track and the thumbnail track of a film.

import lines from './lines.json' with { type: 'json' }
import { SEGMENT_SECONDS } from './segments'

const THUMBNAIL = { width: 240, height: 135, columns: 5 }
const THUMBNAIL_COUNT = 15

export const SUBTITLE_LINES = new Map(Object.entries(lines))

function formatTime(seconds: number): string {
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(part =>
    String(Math.floor(part)).padStart(2, '0'),
  )
  return `${parts.join(':')}.${String(Math.round((seconds % 1) * 1000)).padStart(3, '0')}`
}

// Creates one cue for each segment, with `gapSeconds` between them.
function cues(seconds: number, gapSeconds: number, textOf: (index: number) => string): string {
  const count = Math.ceil(seconds / SEGMENT_SECONDS)
  const all = Array.from({ length: count }, (_, index) => {
    const start = index * SEGMENT_SECONDS
    const end = Math.min(start + SEGMENT_SECONDS - gapSeconds, seconds)
    return `${formatTime(start)} --> ${formatTime(end)}\n${textOf(index)}\n`
  })
  return `WEBVTT\n\n${all.join('\n')}`
}

export const subtitleTrack = (texts: string[], seconds: number) =>
  cues(seconds, 0.4, index => texts[index % texts.length]!)

/** The thumbnails are in the clip's sprite sheet, which is served from the same folder. */
export const thumbnailTrack = (seconds: number) =>
  cues(seconds, 0, index => {
    const { width, height, columns } = THUMBNAIL
    const thumbnail = index % THUMBNAIL_COUNT
    const rectangle = [(thumbnail % columns) * width, Math.floor(thumbnail / columns) * height, width, height]
    return `thumbnails.jpg#xywh=${rectangle.join()}`
  })
