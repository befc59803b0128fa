// Parses WebVTT files, which contain subtitles or thumbnails.
import { decodeHTMLStrict } from 'entities/decode'
import type { Cue } from './mediaTypes'

const TIME = String.raw`((?:\d+:)?\d{1,2}:\d{2}[.,]\d{1,3})`
const TIMING = new RegExp(String.raw`^\s*${TIME}\s*-->\s*${TIME}`)

const secondsOf = (time: string) =>
  time
    .replace(',', '.')
    .split(':')
    .reduce((seconds, part) => seconds * 60 + Number(part), 0)

/** Removes the markup, as cues are shown as plain text. */
const plainText = (text: string) => decodeHTMLStrict(text.replace(/<[^<>]*>/g, ''))

/** Leaves out a number that may be the next cue's identifier, in a file without empty lines between cues. */
function textOf(lines: readonly string[], timing: number, next?: number): string {
  const isCounted = next !== undefined && Number(lines[next - 1]) === Number(lines[timing - 1]) + 1
  return lines
    .slice(timing + 1, isCounted ? next - 1 : next)
    .join('\n')
    .trimEnd()
}

export function parseWebVtt(file: string): Cue[] {
  return file
    .replace(/\r\n?/g, '\n')
    .split(/\n{2,}/)
    .flatMap(block => {
      const lines = block.trim().split('\n')
      const timings = lines.flatMap((line, at) => (TIMING.test(line) ? at : []))
      return timings.map((at, index) => {
        const [, start = '', end = ''] = TIMING.exec(lines[at]!) ?? []
        return {
          startTime: secondsOf(start),
          endTime: secondsOf(end),
          content: plainText(textOf(lines, at, timings[index + 1])),
        }
      })
    })
}
