// The one request that spends credits.
import { serviceQuery } from '../../account/service/signIn/accountRequests'
import { getGlobals } from '../../app/deployment/globals'
import { AnswerError, fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { faultText, readAnswer, textOfReason } from '../../app/requests/serviceAnswer'
import type { PlainObject } from '../../schemas/values'

export type TransactionType = 'rental' | 'purchase'

type Request = {
  userId: string
  currencyIso3: string
  contentId: string
  /** What the service calls the kind of title: "Movie", "Channel". */
  contentType: string
  reporting: object
  transactionType: TransactionType
}

/** `reason` is ready to be shown. `mayBePaid`: refused, but by a word that also follows a charge. */
export type TransactionReply = { success: boolean; reason?: string; mayBePaid?: true }

// Generous, as giving up doesn't take the order back.
const ANSWER_LIMIT_MS = 30_000

/** The service has turned the request away, and done nothing. A conflict or a gateway's timeout may follow a charge. */
const TURNED_AWAY = [400, 401, 402, 403, 404, 413, 422, 429]

const WORDS = { refused: 'ppv_refused' }

/** Rejects without an answer that says yes or no, which doesn't mean that nothing was charged. */
export async function submitTransaction(request: Request): Promise<TransactionReply> {
  const kind = request.transactionType === 'rental' ? 'rent' : 'purchase'
  const body = JSON.stringify({
    username: request.userId,
    currency: request.currencyIso3,
    content_id: request.contentId,
    content_type: request.contentType,
    reporting: request.reporting,
  })
  const sent = fetchWithTimeout(
    `${getGlobals().AppApiUrl}/payperview/${kind}?${serviceQuery()}`,
    { method: 'POST', headers: { Accept: 'application/json', 'Content-Type': 'application/json' }, body },
    ANSWER_LIMIT_MS,
  )
  const answer = await readAnswer(sent, says)
  const { outcome, status, record } = answer
  if (outcome === 'done') return { success: true, reason: textOfReason(answer.reason) }
  // A refusal without a reason may be that of a gateway that got tired of waiting.
  const isTurnedAway = !record.success && TURNED_AWAY.includes(status)
  if (!isTurnedAway && says(record, status < 300) !== false) {
    throw status ? new AnswerError(status) : new Error('No answer')
  }
  const refusal: TransactionReply = { success: false, reason: faultText(answer, WORDS) }
  return isTurnedAway || record.reason ? refusal : { ...refusal, mayBePaid: true }
}

/** A sentence for viewers. An `error` may also be a program's own, about a payment that still goes on. */
const REFUSAL = /^(?!.*(tim(e|ed)[ -]?out|abort|cancel|connect|request)).* .*[.!]$/i

function says({ success, reason, error }: PlainObject, isOk: boolean): boolean | undefined {
  if (success === true) return true
  if (!success && typeof reason === 'string' && reason) return false
  return isOk && success === false && typeof error === 'string' && REFUSAL.test(error) ? false : undefined
}
