// Help for viewers: the manual in each language, and an assistant that knows nothing else.

import { readJsonBody } from './accounts/readJsonBody'
import { DATA_FOLDER, readFileInFolder } from './files'
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { mimeTypeOf, textResponse } from './http'

type Category = { items: { question: string; answer: string }[] }

const UNKNOWN: Record<string, string> = {
  English: 'I don’t know that. Ask me about watching, profiles, recordings or payment, or call +31 20 555 01 00.',
  Deutsch:
    'Das weiß ich nicht. Frag mich nach Sendungen, Profilen, Aufnahmen oder dem Bezahlen, oder ruf +31 20 555 01 00 an.',
}

const wordsOf = (text: string) => new Set(text.toLowerCase().match(/[\p{L}\d]{3,}/gu))

/** The answer to the question of the manual that is most like this one. */
async function answerQuestion(call: DemoRequest): Promise<DemoResponse> {
  const { message, language } = await readJsonBody(call)
  if (typeof message !== 'string') return textResponse(400, 'What is the question?')
  const spoken = typeof language === 'string' && Object.hasOwn(UNKNOWN, language) ? language : 'English'
  const file = await readFileInFolder(DATA_FOLDER, `faq/faq-${spoken}.json`)
  const asked = [...wordsOf(message)]
  const sharedWith = (text: string) => {
    const words = wordsOf(text)
    return asked.filter(word => words.has(word)).length
  }
  const [best] = (JSON.parse(String(file ?? '[]')) as Category[])
    .flatMap(({ items }) => items)
    .map(({ question, answer }) => ({ answer, likeness: 2 * sharedWith(question) + sharedWith(answer) }))
    .sort((one, other) => other.likeness - one.likeness)
  return textResponse(200, best && best.likeness > 2 ? best.answer : UNKNOWN[spoken]!)
}

/** Large enough to time its download. */
const SPEED_TEST_FILE = Buffer.alloc(4_000_000)

export const helpRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/app\/message$/, answer: answerQuestion },
  {
    path: /^\/storage\/eu\/demo-main\/appbuilder\/faq\/(faq-[^/]+\.json)$/,
    answer: async (_, file = '') => {
      const body = await readFileInFolder(DATA_FOLDER, `faq/${file}`)
      return body && { type: mimeTypeOf(file), body }
    },
  },
  {
    path: /^\/content\/speedtest\.bin$/,
    answer: () => ({ type: mimeTypeOf('.bin'), headers: { 'Cache-Control': 'no-store' }, body: SPEED_TEST_FILE }),
  },
]
