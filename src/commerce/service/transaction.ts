// The one request that spends credits.
import { serviceQuery } from '../../account/service/signIn/accountRequests'
import { getGlobals } from '../../app/deployment/globals'
import { AnswerError, fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { faultText, isOwnWord, readAnswer, textOfReason } from '../../app/requests/serviceAnswer'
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

/** `reason` is ready to be shown. */
export type TransactionReply = { success: boolean; reason?: string }

// Generous, as giving up doesn't take the order back.
const ANSWER_LIMIT_MS = 30_000

const WORDS = { refused: 'ppv_refused', outOfOrder: 'ppv_refused' }

/** Rejects without a yes or no of the service's own: then only the credits tell whether the order was charged. */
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
  const answer = await readAnswer(sent)
  const { status, record } = answer
  if (record.success === true) return { success: true, reason: textOfReason(answer.reason) }
  if (saysNo(record)) return { success: false, reason: faultText(answer, WORDS) }
  throw status ? new AnswerError(status) : new Error('No answer')
}

/** By the key of a text, or by nothing else. Other words may be those of a program that gave up while the payment goes on. */
function saysNo({ success, reason, ...others }: PlainObject): boolean {
  if (success !== false) return false
  return reason ? isOwnWord(String(reason)) : Object.values(others).every(value => !value)
}
