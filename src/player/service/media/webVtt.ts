// Reads subtitle and thumbnail files.
import type { Cue } from './mediaTypes'

const TIME = String.raw`((?:\d+:)?\d{1,2}:\d{2}[.,]\d{1,3})`
/**
 * Only the start is anchored, so settings after the second time, such as "line:0", are passed
 * over.
 */
const TIMING = new RegExp(String.raw`^\s*${TIME}\s*-->\s*${TIME}`)
const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', nbsp: '\u00a0', lrm: '\u200e', rlm: '\u200f' }

/**
 * "01:02:03,500" runs 1, 62, 3723.5; without hours the sum simply begins at the minutes.
 */
const secondsOf = (time: string) =>
  time
    .replace(',', '.')
    .split(':')
    .reduce((seconds, part) => seconds * 60 + Number(part), 0)

/** A cue's text is only ever shown as text: its markup is dropped. */
const plainText = (text: string) =>
  text.replace(/<[^>]*>/g, '').replace(/&(amp|lt|gt|nbsp|lrm|rlm);/g, (_, name: string) => ENTITIES[name]!)

export function parseWebVtt(file: string): Cue[] {
  return file
    .replace(/\r\n?/g, '\n')
    .split(/\n{2,}/)
    .flatMap(block => {
      const lines = block.trim().split('\n')
      // A name may stand above the times. Where no line has them this is -1, the lookup falls back
      // to an empty string, and the block yields no cue.
      const at = lines.findIndex(line => TIMING.test(line))
      const [, start, end] = TIMING.exec(lines[at] ?? '') ?? []
      if (!start || !end) return []
      return {
        startTime: secondsOf(start),
        endTime: secondsOf(end),
        content: plainText(lines.slice(at + 1).join('\n')),
      }
    })
}
