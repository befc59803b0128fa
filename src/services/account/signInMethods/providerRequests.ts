import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { backoffDelay } from '../../../base/app/clocks/jitter'
import { joinUrl } from '../../../base/app/deployment/globals'
import { isWebTV } from '../../../base/app/device/platform'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { readResponse, type ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { deviceInfo } from '../../../base/host/device'
import { asText, isPlainObject, type PlainObject } from '../../../base/schemas/values'
import type { SignInData } from './pairing'

export type EvergentConfig = {
  partnerUrl?: string
  callbackUrl?: string
  apiUrl?: string
  salt?: string
  qrCodeVerifyUrl?: string
}

const ENVIRONMENT = 'production'

/** Removes slashes at the end of `callbackUrl`. */
export function getEvergentConfig(): EvergentConfig | undefined {
  const config = appStore.getState().application.authentication?.idp?.evergent
  return config && { ...config, callbackUrl: config.callbackUrl?.replace(/\/+$/, '') }
}

/** `hasResult` decides whether the request has succeeded, not the HTTP status. */
function post(path: string, body: object, hasResult: (record: PlainObject) => boolean): Promise<ServiceResponse> {
  const request = fetchWithTimeout(joinUrl(getEvergentConfig()?.apiUrl, path), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  })
  return readResponse(request, hasResult)
}

const RETRY_TIMEOUT_MS = 30_000
const RETRY_DELAYS_MS = { first: 1000, longest: 8000 }

/** Retries during a short outage of the provider. */
async function postWithRetry(...request: Parameters<typeof post>): Promise<PlainObject | undefined> {
  const end = awakeTimeMs() + RETRY_TIMEOUT_MS
  for (let failures = 0; ; failures++) {
    const { outcome, record } = await post(...request)
    if (outcome === 'done') return record
    if (outcome === 'refused' || awakeTimeMs() >= end) return undefined
    await new Promise(resolve => setTimeout(resolve, backoffDelay(failures, RETRY_DELAYS_MS)))
  }
}

/** `sessionId` distinguishes the visits to the page with the code. */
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
  const { record } = await post('/device/activate', { environment: ENVIRONMENT, deviceDetails }, () => true)
  return {
    isVerified: record.verified === true,
    activationCode: asText(record.activationCode) ?? '',
    accessToken: asText(record.accessToken) ?? '',
  }
}

export async function getAccessToken(authCode: string): Promise<string | undefined> {
  const request = { environment: ENVIRONMENT, authCode }
  return asText((await postWithRetry('/auth/token', request, ({ accessToken }) => Boolean(accessToken)))?.accessToken)
}

/** The account that belongs to the viewer's identity, with its user name and password at the service. */
export async function getContact(accessToken: string): Promise<SignInData | undefined> {
  const request = { accessToken, environment: ENVIRONMENT }
  const response = await postWithRetry('/contact', request, ({ contact }) => isPlainObject(contact))
  if (!isPlainObject(response?.contact)) return undefined
  return { userId: asText(response.cpCustomerID) ?? '', pass: asText(response.contact.externalId) ?? '' }
}
