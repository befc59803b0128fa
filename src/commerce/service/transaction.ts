// The one request that spends credits.
import { serviceQuery } from '../../account/service/signIn/accountRequests'
import { getGlobals } from '../../app/deployment/globals'
import { fetchWithTimeout, HttpError } from '../../app/requests/fetchWithTimeout'
import { faultText, isKnownReason, readResponse, translateReason } from '../../app/requests/serviceResponse'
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
const TRANSACTION_TIMEOUT_MS = 30_000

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
    TRANSACTION_TIMEOUT_MS,
  )
  const answer = await readResponse(sent)
  const { status, record } = answer
  if (record.success === true) return { success: true, reason: translateReason(answer.reason) }
  if (isRefusal(record)) return { success: false, reason: faultText(answer, WORDS) }
  throw status ? new HttpError(status) : new Error('No answer')
}

/** By the key of a text, or by nothing else. Other words may be those of a program that gave up while the payment goes on. */
function isRefusal({ success, reason, ...others }: PlainObject): boolean {
  if (success !== false) return false
  return reason ? isKnownReason(String(reason)) : Object.values(others).every(value => !value)
}
