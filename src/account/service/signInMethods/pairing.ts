// A device without a keyboard gets its account from another one: it shows a code, the viewer confirms that on the other
// device, and here we ask until the service names the account.
import { toQueryString } from '../../../app/requests/queryString'
import { readResponse, reportsFailureOnly, type ServiceResponse } from '../../../app/requests/serviceResponse'
import { asText } from '../../../schemas/values'
import { getFromAppApi } from '../signIn/accountRequests'

/** Between two questions, answered or not. */
export const POLL_PAUSE_MS = 3000
/** The service doesn't say for how long it knows a code. */
const CODE_LIFE_MS = 15 * 60_000

/** `appId`: the service that was chosen on the other device. */
export type SignInData = { userId: string; pass: string; appId?: string }

/** `query` names the deployment. The code is empty where the service gives none. */
export async function requestPairingCode(query: string): Promise<{ code: string; answer: ServiceResponse }> {
  const answer = await readResponse(getFromAppApi(`/auth/code?${query}`), (record, isOk) =>
    asText(record.code) ? true : reportsFailureOnly(record, isOk),
  )
  return { code: answer.outcome === 'done' ? asText(answer.record.code)! : '', answer }
}

type Poll = { onPaired: (data: SignInData) => void; onRunOut?: () => void; firstAfterMs?: number }

/**
 * Ends with the account, by the function that it gives, or when the code has run out, if that matters to anybody. A lost
 * request ends nothing.
 */
export function pollPairing(code: string, query: string, { onPaired, onRunOut, firstAfterMs = 0 }: Poll): () => void {
  const end = Date.now() + CODE_LIFE_MS
  let isOpen = true
  let timer = setTimeout(ask, firstAfterMs)

  async function ask(): Promise<void> {
    const { record } = await readResponse(getFromAppApi(`/auth/ping?code=${encodeURIComponent(code)}&${query}`))
    if (!isOpen) return
    const { userid, pass, appid, serviceid } = record
    const userId = asText(userid)
    if (userId) onPaired({ userId, pass: asText(pass) ?? '', appId: asText(appid) || asText(serviceid) })
    else if (onRunOut && Date.now() >= end) onRunOut()
    else timer = setTimeout(ask, POLL_PAUSE_MS)
  }

  return () => {
    isOpen = false
    clearTimeout(timer)
  }
}

/** On the other device: gives the code this account. */
export function confirmPairing(code: string, { userId, pass, appId = '' }: SignInData): Promise<ServiceResponse> {
  const query = toQueryString({ code, userid: userId, pass, serviceid: appId })
  return readResponse(getFromAppApi(`/auth/check?${query}`), (record, isOk) =>
    record.code === undefined ? reportsFailureOnly(record, isOk) : asText(record.code) === '200',
  )
}
