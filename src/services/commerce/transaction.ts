import { getGlobals } from '../../base/app/deployment/globals'
import { fetchWithTimeout, HttpError } from '../../base/app/requests/fetchWithTimeout'
import {
  faultText,
  isKnownReason,
  readResponse,
  type ServiceResponse,
  translateReason,
} from '../../base/app/requests/serviceResponse'
import { serviceQuery } from '../account/signIn/accountRequests'

export type TransactionType = 'rental' | 'purchase'

type Request = {
  userId: string
  currencyIso3: string
  contentId: string
  /** The service's name for the type of the title: "Movie", "Channel". */
  contentType: string
  reporting: object
  transactionType: TransactionType
}

/** `reason` is a text for the viewer, not a text key. */
export type TransactionReply = { success: boolean; reason?: string }

// Long, because a timeout doesn't cancel the order.
const TRANSACTION_TIMEOUT_MS = 30_000

const TEXT_KEYS = { refused: 'ppv_refused', outage: 'ppv_refused' }

/** Rejects unless the response clearly confirms or refuses the order. */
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
  const response = await readResponse(sent)
  const { status, record } = response
  if (record.success === true) return { success: true, reason: translateReason(response.reason) }
  if (isRefusal(response)) return { success: false, reason: faultText(response, TEXT_KEYS) }
  throw status ? new HttpError(status) : new Error('No response')
}

/**
 * The record of a refusal has either a known reason or no details. Any other text in it may come from a gateway that
 * timed out while the payment continues.
 */
function isRefusal({ outcome, record }: ServiceResponse): boolean {
  const { success, reason, ...others } = record
  if (success !== false && (success !== undefined || outcome !== 'refused')) return false
  return reason ? isKnownReason(String(reason)) : Object.values(others).every(value => !value)
}
