import type { EpgProgram } from '../../../base/schemas/epg'
import { boundsOfDay } from '../../../services/content/guide/boundsOfDay'

/** The programmes that are on air at some time of a day. `day` is any time of it, in milliseconds. */
export function programsOfDay(programs: readonly EpgProgram[], day: number): EpgProgram[] {
  const { from, to } = boundsOfDay(day)
  return programs.filter(({ s, e }) => Number(s) < to && Number(e) > from)
}

/** The size of the bars at each side of a video with this aspect ratio that is fitted into an area. */
export function getLetterboxInset(width: number, height: number, ratio: number): { x: number; y: number } {
  if (!(width > 0 && height > 0 && ratio > 0)) return { x: 0, y: 0 }
  return width / height > ratio ? { x: (width - height * ratio) / 2, y: 0 } : { x: 0, y: (height - width / ratio) / 2 }
}
