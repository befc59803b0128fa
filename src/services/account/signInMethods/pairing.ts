import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { toQueryString } from '../../../base/app/requests/queryString'
import { falseIfFailed, readResponse, type ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { asText } from '../../../base/schemas/values'
import { getFromAppApi } from '../signIn/accountRequests'

export const POLL_DELAY_MS = 3000
/** After this time, a code counts as expired, but only for callers with `onExpired`. */
const CODE_LIFE_MS = 15 * 60_000

/** `appId`: the id of the chosen service. */
export type SignInData = { userId: string; pass: string; appId?: string }

/** `query` identifies the deployment. `code` is empty if the service provides none. */
export async function requestPairingCode(query: string): Promise<{ code: string; response: ServiceResponse }> {
  const response = await readResponse(getFromAppApi(`/auth/code?${query}`), (record, isOk) =>
    asText(record.code) ? true : falseIfFailed(record, isOk),
  )
  return { code: response.outcome === 'done' ? asText(response.record.code)! : '', response }
}

type Poll = { onPaired: (data: SignInData) => void; onExpired?: () => void; firstDelayMs?: number }

/**
 * Polls until the service returns the account or, with `onExpired`, the code has expired. Returns a function that ends
 * the polling.
 */
export function pollPairing(code: string, query: string, { onPaired, onExpired, firstDelayMs = 0 }: Poll): () => void {
  const end = elapsedTimeMs() + CODE_LIFE_MS
  let isOpen = true
  let timer = setTimeout(poll, firstDelayMs)

  async function poll(): Promise<void> {
    const { record } = await readResponse(getFromAppApi(`/auth/ping?code=${encodeURIComponent(code)}&${query}`))
    if (!isOpen) return
    const { userid, pass, appid, serviceid } = record
    const userId = asText(userid)
    if (userId) onPaired({ userId, pass: asText(pass) ?? '', appId: asText(appid) || asText(serviceid) })
    else if (onExpired && elapsedTimeMs() >= end) onExpired()
    else timer = setTimeout(poll, POLL_DELAY_MS)
  }

  return () => {
    isOpen = false
    clearTimeout(timer)
  }
}

/** Links the code to an account, which the device with the code then gets. */
export function confirmPairing(code: string, { userId, pass, appId = '' }: SignInData): Promise<ServiceResponse> {
  const query = toQueryString({ code, userid: userId, pass, serviceid: appId })
  return readResponse(getFromAppApi(`/auth/check?${query}`), (record, isOk) =>
    record.code === undefined ? falseIfFailed(record, isOk) : asText(record.code) === '200',
  )
}
