// The one request that spends credits.
import { serviceQuery } from '../../account/service/signIn/accountRequests'
import { getGlobals } from '../../app/deployment/globals'
import { AnswerError, fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { isPlainObject, type PlainObject } from '../../schemas/values'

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

/** `reason` is the key of a text for the viewer. */
export type TransactionReply = { success: boolean; reason?: string }

// Generous, as giving up doesn't take the order back.
const ANSWER_LIMIT_MS = 30_000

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
  const response = await fetchWithTimeout(
    `${getGlobals().AppApiUrl}/payperview/${kind}?${serviceQuery()}`,
    { method: 'POST', headers: { Accept: 'application/json', 'Content-Type': 'application/json' }, body },
    ANSWER_LIMIT_MS,
  )
  const reply: unknown = await response.json().catch(() => undefined)
  const { success, reason }: PlainObject = isPlainObject(reply) ? reply : {}
  const text = typeof reason === 'string' ? reason : undefined
  // A refusal without a reason may be that of a gateway that got tired of waiting.
  if (success !== true && (success || !text)) throw new AnswerError(response.status)
  return { success: success === true, reason: text }
}
