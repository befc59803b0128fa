// Reads JSON files of many megabytes, where a few long lists hold nearly everything, without freezing the page.
import { runInSlices } from '../../../app/performance/timeSlicing'
import { isPlainObject } from '../../../schemas/values'
import { extendStallTimeouts } from '../../fetchJson'
import { readBody } from '../../readBody'

const PART_LENGTH = 100_000
// Stands in the rest of the file for a list that was read by itself.
const LIST_NUMBER = 'list\u0000'

/** `depthOf` tells how many brackets are open inside the long lists. */
export async function readJsonInSlices(response: Response, depthOf: (text: string) => number): Promise<unknown> {
  // Whole first: a stream hands over all that has arrived within one task.
  return runInSlices(decodeAndParse(await readBody(response, extendStallTimeouts), depthOf))
}

function* decodeAndParse(file: Uint8Array, depthOf: (text: string) => number): Generator<void, unknown> {
  const decoder = new TextDecoder()
  let text = ''
  for (let at = 0; at < file.length; at += PART_LENGTH) {
    text += decoder.decode(file.subarray(at, at + PART_LENGTH), { stream: true })
    yield
  }
  text += decoder.decode()
  return yield* parseJsonInSlices(text, depthOf(text))
}

/** Gives what JSON.parse gives, and pauses after each part. */
export function* parseJsonInSlices(text: string, depth: number): Generator<void, unknown> {
  const lists: unknown[][] = []
  let list: unknown[] | undefined
  let rest = ''
  let open = 0
  // Where the text begins that neither a list nor the rest has yet.
  let start = 0
  let pausedAt = 0

  const take = (end: number) => {
    for (const member of JSON.parse(`[${text.slice(start, end)}]`)) list?.push(member)
    start = end + 1
  }

  for (let at = 0; at < text.length; at++) {
    switch (text[at]) {
      case '"':
        at = closingQuote(text, at)
        break
      case '{':
        open++
        break
      case '[':
        if (++open !== depth) break
        rest += text.slice(start, at) + JSON.stringify({ [LIST_NUMBER]: lists.length })
        start = at + 1
        list = []
        lists.push(list)
        break
      case ',':
        if (!list || open !== depth || at - start < PART_LENGTH) break
        take(at)
        yield
        break
      case '}':
      case ']':
        if (open-- !== depth || !list) break
        take(at)
        list = undefined
        // A guide is hundreds of lists, each shorter than a part.
        if (at - pausedAt < PART_LENGTH) break
        pausedAt = at
        yield
        break
    }
  }
  return JSON.parse(rest + text.slice(start), (_, value) =>
    isPlainObject(value) && LIST_NUMBER in value ? lists[Number(value[LIST_NUMBER])] : value,
  )
}

function closingQuote(text: string, opening: number): number {
  let quote = opening
  let backslashes: number
  do {
    quote = text.indexOf('"', quote + 1)
    if (quote < 0) return text.length
    backslashes = 0
    while (text[quote - 1 - backslashes] === '\\') backslashes++
  } while (backslashes % 2 === 1)
  return quote
}
