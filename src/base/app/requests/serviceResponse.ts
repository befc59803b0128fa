// Reads the service's responses: whether a request succeeded, why it failed, and the error message for the viewer.
import { isHtmlPage, meaningOfStatus, type ResponseMeaning } from '../../host/responseMeaning'
import { asText, isPlainObject, type PlainObject } from '../../schemas/values'
import { findTextByKey, getTranslation, isTextKey } from '../texts/texts'
import { HttpError } from './fetchWithTimeout'

type Outcome = 'done' | 'refused' | 'noResponse' | 'outage' | 'tooManyRequests'

export type ServiceResponse = {
  outcome: Outcome
  /** The HTTP status; 0 without a response. */
  status: number
  /** Empty if the body isn't a JSON object. */
  record: PlainObject
  /** A text key, a sentence or a code; may be empty. */
  reason: string
  /** Whether it is certain that the service itself has refused the request, and not a gateway. */
  isServiceRefusal: boolean
  /** True if the viewer's input counts as the reason for the refusal. */
  isDenied: boolean
}

/** Whether a body reports success; undefined if it reports neither success nor failure. */
type ReportsSuccess = (record: PlainObject, isOk: boolean) => boolean | undefined

const reportsSuccess: ReportsSuccess = ({ success, error }) =>
  success === undefined && !reasonIn(error) ? undefined : Boolean(success)

/** For endpoints that report success in a field of their own. */
export const falseIfFailed: ReportsSuccess = (record, isOk) =>
  reportsSuccess(record, isOk) === false ? false : undefined

/** With these statuses, the viewer's input isn't the reason for a refusal. */
const STATUSES_WITHOUT_DENIAL = [409, 422]

/** Never rejects. A body that reports success counts whatever the HTTP status is. */
export async function readResponse(request: Promise<Response>, readSuccess = reportsSuccess): Promise<ServiceResponse> {
  const response = await request.catch(() => undefined)
  if (!response)
    return { outcome: 'noResponse', status: 0, record: {}, reason: '', isServiceRefusal: false, isDenied: false }
  const { status, ok } = response
  const text = await response.text().catch(() => '')
  const body = parseJson(text)
  const record = isPlainObject(body) ? body : {}
  const isSuccess = isPlainObject(body) ? readSuccess(record, ok) : undefined
  const reason = reasonOf(record)
  const isCertain = isSuccess === false && (ok || isKnownReason(reason))
  const outcome = isSuccess ? 'done' : isHtmlPage(text) ? 'outage' : outcomeOf(status, isCertain)
  const isServiceRefusal = outcome === 'refused' && (isCertain || record.success === false)
  const isDenied = isServiceRefusal && !STATUSES_WITHOUT_DENIAL.includes(status)
  return { outcome, status, record, reason, isServiceRefusal, isDenied }
}

/** `isCertain`: the service itself has refused the request. */
function outcomeOf(status: number, isCertain: boolean): Outcome {
  if (status === 429) return 'tooManyRequests'
  return isCertain || ['refused', 'gone'].includes(meaningOfStatus(status)) ? 'refused' : 'outage'
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Any HTML page counts as an outage, also one that a web server sends for a missing file. */
export const toHttpError = async (response: Response, fault?: string): Promise<HttpError> =>
  new HttpError(response.status, fault, isHtmlPage(await response.clone().text()) ? 'outage' : undefined)

/** The error for an unexpected JSON body, although the status reports success. */
export const toUnexpectedBodyError = (body: unknown, fault: string): HttpError =>
  new HttpError(200, fault, reportsFailure(body) ? 'refused' : 'outage')

export const reportsFailure = (body: unknown): boolean => isPlainObject(body) && reportsSuccess(body, true) === false

const STATUS_NAME =
  /^(bad request|unauthorized|forbidden|not found|conflict|unprocessable \w+|internal server error|bad gateway|service unavailable|gateway time-?out)$/i

/** Empty for the name of an HTTP status, such as "Bad Request". */
function reasonIn(value: unknown): string {
  const text = asText(value) ?? ''
  return STATUS_NAME.test(text) ? '' : text
}

/** Prefers a reason that can be shown to viewers. */
function reasonOf({ reason, error }: PlainObject): string {
  const reasons = [reasonIn(reason), reasonIn(error)]
  return reasons.find(isKnownReason) ?? reasons.find(translateReason) ?? reasons.find(Boolean) ?? ''
}

export const FAULT_TEXTS = {
  refused: 'error_refused',
  noResponse: 'error_network',
  outage: 'error_outage',
  tooManyRequests: 'error_too_often',
} as const

/** `textKeys` replace the general messages. */
export function faultText(
  { outcome, reason }: ServiceResponse,
  textKeys: Partial<Record<Outcome, string>> = {},
): string {
  const reasonText = outcome === 'refused' ? translateReason(reason) : ''
  return reasonText || getTranslation({ done: '', ...FAULT_TEXTS, ...textKeys }[outcome])
}

/** Error codes of the service, with their text keys. */
const TEXTS_OF_CODES = new Map([
  ['customer_not_found', 'forgot_vanity_error_customer_not_found'],
  ['sales_channel_not_allowed', 'forgot_vanity_error_sales_channel'],
  ['system_setup_error', 'forgot_vanity_error_system_setup'],
  ['template_not_defined', 'forgot_vanity_error_template_not_defined'],
  ['mail_sent_error', 'forgot_vanity_error_mail_sent'],
  ['sms_sent_error', 'forgot_vanity_error_sms_sent'],
])

// Matches error codes such as "not_allowed" and "E-104", but not a word like "Denied."
const CODE = /^(?![A-Z][a-z]+[.!]?$)[\w.:-]*$/

const keyOf = (reason: string) => TEXTS_OF_CODES.get(reason) ?? reason

/** Whether the reason is a text key, or a code that has one. */
export const isKnownReason = (reason: string): boolean => isTextKey(keyOf(reason))

/** Empty for an untranslated code, and for the name of an HTTP status. */
export function translateReason(value: unknown): string {
  const reason = reasonIn(value)
  return findTextByKey(keyOf(reason)) ?? (CODE.test(reason) ? '' : reason)
}

const causeOf = (error: unknown) => (error instanceof Error && error.cause) || error

export function getLoadErrorKey(error: unknown): string {
  const cause = causeOf(error)
  return FAULT_TEXTS[cause instanceof HttpError || cause instanceof SyntaxError ? 'outage' : 'noResponse']
}

/** Whatever isn't known to be refused or gone counts as an outage. */
export function meaningOfLoadError(error: unknown): Exclude<ResponseMeaning, 'ok'> {
  const cause = causeOf(error)
  return cause instanceof HttpError && cause.meaning !== 'ok' ? cause.meaning : 'outage'
}
