// Texts and small pictures beside a film, as long as the film.

import lines from './lines.json' with { type: 'json' }
import { SEGMENT_SECONDS } from './segments'

const STILL = { width: 240, height: 135, columns: 5 }
const STILLS = 15

export const SUBTITLE_LINES = new Map(Object.entries(lines))

function clock(seconds: number): string {
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(part =>
    String(Math.floor(part)).padStart(2, '0'),
  )
  return `${parts.join(':')}.${String(Math.round((seconds % 1) * 1000)).padStart(3, '0')}`
}

// One cue for each segment, `pause` seconds apart.
function cues(seconds: number, pause: number, textOf: (index: number) => string): string {
  const count = Math.ceil(seconds / SEGMENT_SECONDS)
  const all = Array.from({ length: count }, (_, index) => {
    const start = index * SEGMENT_SECONDS
    const end = Math.min(start + SEGMENT_SECONDS - pause, seconds)
    return `${clock(start)} --> ${clock(end)}\n${textOf(index)}\n`
  })
  return `WEBVTT\n\n${all.join('\n')}`
}

export const textTrack = (texts: string[], seconds: number) => cues(seconds, 0.4, index => texts[index % texts.length]!)

/** The sprite sheet of the clip lies beside this track. */
export const thumbnailTrack = (seconds: number) =>
  cues(seconds, 0, index => {
    const { width, height, columns } = STILL
    const still = index % STILLS
    const place = [(still % columns) * width, Math.floor(still / columns) * height, width, height]
    return `thumbnails.jpg#xywh=${place.join()}`
  })
