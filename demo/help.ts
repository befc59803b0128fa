// The FAQ, and an assistant that answers from it.

import { readJsonBody } from './accounts/readJsonBody'
import { DATA_FOLDER, readFileInFolder } from './files'
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { mimeTypeOf, textResponse } from './http'

type Category = { items: { question: string; answer: string }[] }

/**
 * The keys are also the languages that have an FAQ file to look in.
 */
const UNKNOWN: Record<string, string> = {
  English:
    'Sorry, I can’t answer that. Ask me about watching, profiles, recordings or payments, or call +31 20 555 01 00.',
  Deutsch:
    'Das kann ich leider nicht beantworten. Frag mich nach Sendungen, Profilen, Aufnahmen oder dem Bezahlen, oder ruf +31 20 555 01 00 an.',
}

/**
 * Words of one or two characters are ignored. A text without longer words gives an empty set.
 */
const wordsOf = (text: string) => new Set(text.toLowerCase().match(/[\p{L}\d]{3,}/gu))

/** Answers with the FAQ entry that is most similar to the viewer's question, or apologises if none is similar. */
async function answerQuestion(request: DemoRequest): Promise<DemoResponse> {
  const { message, language } = await readJsonBody(request)
  if (typeof message !== 'string') return textResponse(400, 'The message is missing')
  // The language becomes part of a file name, so only the keys of `UNKNOWN` are accepted.
  const faqLanguage = typeof language === 'string' && Object.hasOwn(UNKNOWN, language) ? language : 'English'
  const file = await readFileInFolder(DATA_FOLDER, `faq/faq-${faqLanguage}.json`)
  // Going through a set first counts a repeated word once.
  const questionWords = [...wordsOf(message)]
  const countSharedWords = (text: string) => {
    const words = wordsOf(text)
    return questionWords.filter(word => words.has(word)).length
  }
  // A word shared with the question counts twice as much as one shared with the answer. Sorting is
  // stable, so the earlier entry wins a tie. Without a file the list is empty and `best` is
  // undefined.
  const [best] = (JSON.parse(String(file ?? '[]')) as Category[])
    .flatMap(({ items }) => items)
    .map(({ question, answer }) => ({ answer, similarity: 2 * countSharedWords(question) + countSharedWords(answer) }))
    .sort((one, other) => other.similarity - one.similarity)
  // One word in common with a question gives 2 points, which isn't enough. Another one in the
  // answer makes it 3, and the entry is used.
  return textResponse(200, best && best.similarity > 2 ? best.answer : UNKNOWN[faqLanguage]!)
}

/** The application measures how long this file takes to download. */
const SPEED_TEST_FILE = Buffer.alloc(4_000_000)

export const helpRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/app\/message$/, respond: answerQuestion },
  {
    path: /^\/storage\/eu\/demo-main\/appbuilder\/faq\/(faq-[^/]+\.json)$/,
    // The pattern allows no slash in the name, and `readFileInFolder` gives undefined if the file
    // doesn't exist.
    respond: async (_, file = '') => {
      const body = await readFileInFolder(DATA_FOLDER, `faq/${file}`)
      return body && { type: mimeTypeOf(file), body }
    },
  },
  {
    path: /^\/content\/speedtest\.bin$/,
    // A cached copy would make the measurement meaningless. The type matters too: ".bin" falls
    // back to application/octet-stream, which `send` doesn't compress, whereas 4 MB of zeros would
    // shrink to almost nothing.
    respond: () => ({ type: mimeTypeOf('.bin'), headers: { 'Cache-Control': 'no-store' }, body: SPEED_TEST_FILE }),
  },
]
