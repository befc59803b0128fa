// What the service makes of a request. All forms read it here, and take their words for it from here.
import { asText, isPlainObject, type PlainObject } from '../../schemas/values'
import { getTranslation, isTextKey, knownText } from '../texts/texts'
import { AnswerError } from './fetchWithTimeout'

type Outcome = 'done' | 'refused' | 'tooOften' | 'outOfOrder' | 'unanswered'

export type ServiceAnswer = {
  outcome: Outcome
  /** 0 without an answer. */
  status: number
  /** Empty without an answer, and when it is no record. */
  record: PlainObject
  /** The service's own word for a refusal: the key of a text, a sentence, or nothing. */
  reason: string
  /** The service has looked at what the viewer sent, and it is wrong. Other refusals say nothing about that. */
  isDenied: boolean
}

/** Whether a record says yes or no, if it says either. Not all have the same word for it. */
type Says = (record: PlainObject, isOk: boolean) => boolean | undefined

const saysSuccess: Says = ({ success, error }) =>
  success === undefined && !reasonIn(error) ? undefined : Boolean(success)

/** For records that have a yes of their own. */
export const saysNo: Says = (record, isOk) => (saysSuccess(record, isOk) === false ? false : undefined)

/** These refuse the request, whatever it holds. */
const NOT_ABOUT_WHAT_WAS_SENT = [409, 422]

/** Never rejects. A yes counts whatever the status is. */
export async function readAnswer(request: Promise<Response>, says = saysSuccess): Promise<ServiceAnswer> {
  const response = await request.catch(() => undefined)
  if (!response) return { outcome: 'unanswered', status: 0, record: {}, reason: '', isDenied: false }
  const { status, ok } = response
  const reply: unknown = await response.json().catch(() => undefined)
  const record = isPlainObject(reply) ? reply : {}
  const word = isPlainObject(reply) ? says(record, ok) : undefined
  const reason = reasonOf(record)
  const outcome = word ? 'done' : outcomeOf(status, word === false && (ok || isOwnWord(reason)))
  const isDenied = word === false && outcome === 'refused' && !NOT_ABOUT_WHAT_WAS_SENT.includes(status)
  return { outcome, status, record, reason, isDenied }
}

/**
 * `isRefusal`: in the service's own words. All else that comes with a fault's status may be about the fault, or be a
 * gateway's.
 */
function outcomeOf(status: number, isRefusal: boolean): Outcome {
  if (status === 429) return 'tooOften'
  return isRefusal || (status >= 400 && status < 500 && status !== 408) ? 'refused' : 'outOfOrder'
}

const STATUS_NAME =
  /^(bad request|unauthorized|forbidden|not found|conflict|unprocessable \w+|internal server error|bad gateway|service unavailable|gateway time-?out)$/i

/** Servers fill in the name of the status where nobody has given a reason. */
function reasonIn(value: unknown): string {
  const text = asText(value) ?? ''
  return STATUS_NAME.test(text) ? '' : text
}

/** What a viewer can read goes before a code that stands beside it. */
function reasonOf({ reason, error }: PlainObject): string {
  const words = [reasonIn(reason), reasonIn(error)]
  return words.find(isOwnWord) ?? words.find(textOfReason) ?? words.find(Boolean) ?? ''
}

export const FAULT_TEXTS = {
  refused: 'error_refused',
  tooOften: 'error_too_often',
  outOfOrder: 'error_outage',
  unanswered: 'error_network',
} as const

/** Why it wasn't done, for the viewer. `words`: the keys of texts that say more in this place than the general ones. */
export function faultText({ outcome, reason }: ServiceAnswer, words: Partial<Record<Outcome, string>> = {}): string {
  const own = outcome === 'refused' ? textOfReason(reason) : ''
  return own || getTranslation({ done: '', ...FAULT_TEXTS, ...words }[outcome])
}

/** What the service says when it sends neither code nor link, and the text for it. */
const TEXTS_OF_CODES = new Map([
  ['customer_not_found', 'forgot_vanity_error_customer_not_found'],
  ['sales_channel_not_allowed', 'forgot_vanity_error_sales_channel'],
  ['system_setup_error', 'forgot_vanity_error_system_setup'],
  ['template_not_defined', 'forgot_vanity_error_template_not_defined'],
  ['mail_sent_error', 'forgot_vanity_error_mail_sent'],
  ['sms_sent_error', 'forgot_vanity_error_sms_sent'],
])

// "not_allowed", "E-104": nothing for a viewer. One word that begins as a sentence does is one.
const CODE = /^(?![A-Z][a-z]+[.!]?$)[\w.:-]*$/

const keyOf = (reason: string) => TEXTS_OF_CODES.get(reason) ?? reason

/** Only the service knows the keys of texts: whoever answers in its place has other words. */
export const isOwnWord = (reason: string): boolean => isTextKey(keyOf(reason))

/** Empty for a code that no text explains, and for the name of a status. */
export function textOfReason(value: unknown): string {
  const reason = reasonIn(value)
  return knownText(keyOf(reason)) ?? (CODE.test(reason) ? '' : reason)
}

/** The key of the text for what could not be loaded: only where no answer came is the viewer's own connection to blame. */
export function loadFault(error: unknown): string {
  const cause = (error instanceof Error && error.cause) || error
  return FAULT_TEXTS[cause instanceof AnswerError || cause instanceof SyntaxError ? 'outOfOrder' : 'unanswered']
}
