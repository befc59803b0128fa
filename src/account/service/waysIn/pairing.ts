// A device without a keyboard gets its account from another one: it shows a code, the viewer confirms that on the other
// device, and here we ask until the service names the account.
import { toQueryString } from '../../../app/queryString'
import { appState, onAppState } from '../../../host/appState'
import { asText } from '../../../schemas/values'
import { getFromApp } from './serviceRecords'

const POLL_PAUSE_MS = 3000

/** `appId`: the service that was chosen on the other device. */
export type SignInData = { userId: string; pass: string; appId?: string }

type Poll = { onPaired: (data: SignInData) => void; onFailure: () => void; firstAfterMs?: number }

/** `query` names the deployment. */
export async function requestPairingCode(query: string): Promise<string> {
  const code = asText((await getFromApp(`/auth/code?${query}`)).code)
  if (!code) throw new Error('The service gave no code')
  return code
}

/**
 * Ends with the account, with the first failure, or by the function that it gives. A page that was away, as for the mail
 * with the link, may have lost its request, and wakes before its connection does: that is no failure.
 */
export function pollPairing(code: string, query: string, { onPaired, onFailure, firstAfterMs = 0 }: Poll): () => void {
  let isOpen = true
  let timer = setTimeout(ask, firstAfterMs)
  let wasAway = appState() === 'background'
  const stopWatchingApp = onAppState(() => {
    wasAway = true
  })

  async function ask(): Promise<void> {
    const reply = await getFromApp(`/auth/ping?code=${encodeURIComponent(code)}&${query}`).catch(() => undefined)
    if (!isOpen) return
    const isExcused = wasAway
    wasAway = appState() === 'background'
    const { userid, pass, appid, serviceid } = reply ?? {}
    const userId = asText(userid)
    if (!userId && (reply || isExcused)) {
      timer = setTimeout(ask, POLL_PAUSE_MS)
      return
    }
    end()
    if (userId) onPaired({ userId, pass: asText(pass) ?? '', appId: asText(appid) || asText(serviceid) })
    else onFailure()
  }

  function end(): void {
    isOpen = false
    clearTimeout(timer)
    stopWatchingApp()
  }
  return end
}

/** On the other device: gives the code this account. Rejects when the service says nothing. */
export async function confirmPairing(code: string, { userId, pass, appId = '' }: SignInData): Promise<boolean> {
  const query = toQueryString({ code, userid: userId, pass, serviceid: appId })
  return asText((await getFromApp(`/auth/check?${query}`, 'code')).code) === '200'
}
