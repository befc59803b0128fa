// The lines of text in what the streaming library reads from a stream's subtitles.
import type shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import type { Cue } from './mediaTypes'

type StreamCue = shaka.text.Cue

const textOf = (cue: StreamCue): string => (cue.lineBreak ? '\n' : cue.payload || cue.nestedCues.map(textOf).join(''))

/** A container may hold a whole film, each line with its own times. */
export const flattenCue = (cue: StreamCue): Cue[] =>
  cue.isContainer
    ? cue.nestedCues.flatMap(flattenCue)
    : [{ startTime: cue.startTime, endTime: cue.endTime, content: textOf(cue) }]
