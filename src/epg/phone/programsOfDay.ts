// What a phone's list of one channel shows, and where its preview's picture lies.
import { boundsOfDay } from '../../content/guide/boundsOfDay'
import type { EpgProgram } from '../../schemas/epg'

/** What starts or ends on the day of that time, in milliseconds. One that ends at its first second doesn't. */
export function programsOfDay(programs: readonly EpgProgram[], day: number): EpgProgram[] {
  const { from, to } = boundsOfDay(day)
  const isWithin = (time: unknown) => from < Number(time) && Number(time) < to
  return programs.filter(({ s, e }) => isWithin(s) || isWithin(e))
}

/** The bars at each side of a picture of that ratio, fitted into an area. */
export function getLetterboxInset(width: number, height: number, ratio: number): { x: number; y: number } {
  if (!(width > 0 && height > 0 && ratio > 0)) return { x: 0, y: 0 }
  return width / height > ratio ? { x: (width - height * ratio) / 2, y: 0 } : { x: 0, y: (height - width / ratio) / 2 }
}
