// Converts the subtitle cues of the streaming library into plain text.
import type shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import type { Cue } from './mediaTypes'

type StreamCue = shaka.text.Cue

const textOf = (cue: StreamCue): string => (cue.lineBreak ? '\n' : cue.payload || cue.nestedCues.map(textOf).join(''))

/** Returns the subtitles in a cue, which may be a container with those of a whole film. */
export const flattenCue = (cue: StreamCue): Cue[] =>
  cue.isContainer
    ? cue.nestedCues.flatMap(flattenCue)
    : [{ startTime: cue.startTime, endTime: cue.endTime, content: textOf(cue) }]
