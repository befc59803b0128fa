// What the outside provider of identities is asked.
import { isWebTV } from '../../app/device/platform'
import { fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
import { readResponse, type ServiceResponse } from '../../app/requests/serviceResponse'
import { appStore } from '../../app/stores/appStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { deviceInfo } from '../../host/device'
import { asText, isPlainObject, type PlainObject } from '../../schemas/values'
import type { SignInData } from '../service/signInMethods/pairing'

export type EvergentConfig = {
  partnerUrl?: string
  callbackUrl?: string
  apiUrl?: string
  salt?: string
  qrCodeVerifyUrl?: string
}

const ENVIRONMENT = 'production'

/** Without a slash at the end of the return address. */
export function getEvergentConfig(): EvergentConfig | undefined {
  const config = appStore.getState().application.authentication?.idp?.evergent
  return config && { ...config, callbackUrl: config.callbackUrl?.replace(/\/+$/, '') }
}

/** Whether an answer holds what was asked for counts, and not its status. */
function ask(path: string, body: object, holdsAnswer: (record: PlainObject) => boolean): Promise<ServiceResponse> {
  const request = fetchWithTimeout(`${getEvergentConfig()?.apiUrl ?? ''}${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  return readResponse(request, holdsAnswer)
}

const RETRY_TIMEOUT_MS = 30_000
const RETRY_DELAY_MS = 1000

/** What the viewer has confirmed is good only once, so a short outage of the provider is waited for. */
async function askWithRetry(...question: Parameters<typeof ask>): Promise<PlainObject | undefined> {
  const end = Date.now() + RETRY_TIMEOUT_MS
  for (;;) {
    const { outcome, record, isDenied } = await ask(...question)
    if (outcome === 'done') return record
    if (isDenied || Date.now() >= end) return undefined
    await new Promise(resolve => setTimeout(resolve, RETRY_DELAY_MS))
  }
}

/** `sessionId` tells one visit of the page from another. */
export async function poolActivationCode(sessionId: string) {
  const { uniqueId, model } = deviceStore.getState()
  const deviceDetails = {
    serialNo: uniqueId + sessionId,
    deviceName: model || 'Unknown',
    deviceType: 'tv',
    modelNo: uniqueId,
    appType: 'android',
    userAgent: (isWebTV() && deviceInfo.userAgent()) || 'Unknown',
  }
  const { record } = await ask('/device/activate', { environment: ENVIRONMENT, deviceDetails }, () => true)
  return {
    isVerified: record.verified === true,
    activationCode: asText(record.activationCode) ?? '',
    accessToken: asText(record.accessToken) ?? '',
  }
}

export async function getAccessToken(authCode: string): Promise<string | undefined> {
  const request = { environment: ENVIRONMENT, authCode }
  return asText((await askWithRetry('/auth/token', request, ({ accessToken }) => Boolean(accessToken)))?.accessToken)
}

/** The account behind the viewer's identity: user name and password of our own sign-in. */
export async function getContact(accessToken: string): Promise<SignInData | undefined> {
  const request = { accessToken, environment: ENVIRONMENT }
  const reply = await askWithRetry('/contact', request, ({ contact }) => isPlainObject(contact))
  if (!isPlainObject(reply?.contact)) return undefined
  return { userId: asText(reply.cpCustomerID) ?? '', pass: asText(reply.contact.externalId) ?? '' }
}
