// Parses large JSON files without freezing the page: their long lists are parsed slice by slice.
import { runInSlices } from '../../../../base/app/performance/timeSlicing'
import { isPlainObject } from '../../../../base/schemas/values'
import { extendStallTimeouts } from '../../fetchJson'
import { readBody } from '../../readBody'

const SLICE_LENGTH = 100_000
// The key of the placeholder for a list that is parsed separately from the rest of the file.
const LIST_PLACEHOLDER = 'list\u0000'

/** `depthOf` returns how many brackets are open inside the lists that are parsed in slices. */
export async function readJsonInSlices(response: Response, depthOf: (text: string) => number): Promise<unknown> {
  return runInSlices(decodeAndParse(await readBody(response, extendStallTimeouts), depthOf))
}

function* decodeAndParse(file: Uint8Array, depthOf: (text: string) => number): Generator<void, unknown> {
  const decoder = new TextDecoder()
  let text = ''
  for (let at = 0; at < file.length; at += SLICE_LENGTH) {
    text += decoder.decode(file.subarray(at, at + SLICE_LENGTH), { stream: true })
    yield
  }
  text += decoder.decode()
  return yield* parseJsonInSlices(text, depthOf(text))
}

/** Returns what `JSON.parse` returns, and pauses between slices. */
export function* parseJsonInSlices(text: string, depth: number): Generator<void, unknown> {
  const lists: unknown[][] = []
  let list: unknown[] | undefined
  let rest = ''
  let open = 0
  // The start of the text that hasn't been added to a list or to `rest` yet.
  let start = 0
  let pausedAt = 0

  const addMembers = (end: number) => {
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
        rest += text.slice(start, at) + JSON.stringify({ [LIST_PLACEHOLDER]: lists.length })
        start = at + 1
        list = []
        lists.push(list)
        break
      case ',':
        if (!list || open !== depth || at - start < SLICE_LENGTH) break
        addMembers(at)
        yield
        break
      case '}':
      case ']':
        if (open-- !== depth || !list) break
        addMembers(at)
        list = undefined
        // One pause is enough for several short lists.
        if (at - pausedAt < SLICE_LENGTH) break
        pausedAt = at
        yield
        break
    }
  }
  return JSON.parse(rest + text.slice(start), (_, value) =>
    isPlainObject(value) && LIST_PLACEHOLDER in value ? lists[Number(value[LIST_PLACEHOLDER])] : value,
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
