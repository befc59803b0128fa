import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { getGlobals } from '../../../base/app/deployment/globals'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { toQueryString } from '../../../base/app/requests/queryString'
import {
  FAULT_TEXTS,
  readResponse,
  type ServiceResponse,
  translateReason,
} from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { type AccountUser, AccountUserSchema } from '../../../base/schemas/account'
import { coerce } from '../../../base/schemas/coerce'
import { isPlainObject, type PlainObject } from '../../../base/schemas/values'
import { outage, refusal, requestRefusal, type SignInFailure } from './signInResult'

const SIGNIN_ATTEMPTS = 2
export const SIGNIN_RETRY_PAUSE_MS = 1000

/** `profiles`: signed URLs of the account's list of profiles. */
export type LoginResponse = { success: true; user: AccountUser; profiles?: { get: string; put: string } }
export type PostLoginResult = LoginResponse | SignInFailure

function serviceNames() {
  const { client = '', deployment = '', branding } = appStore.getState().application
  return { client, deployment, service: branding?.service ?? '' }
}

const base64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))

/** `attempts` limits the requests during an outage. There is no retry if the service reports too many requests. */
export async function postLogin(
  username: string,
  password: string,
  attempts = SIGNIN_ATTEMPTS,
): Promise<PostLoginResult> {
  const { client, deployment, service } = serviceNames()
  const request = {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({
      clientName: base64(client),
      deploymentName: base64(deployment),
      serviceName: base64(service),
      username: base64(username),
      password: base64(password),
    }),
  }
  for (let attempt = 1; ; attempt++) {
    const response = await readResponse(fetchWithTimeout(`${getGlobals().AuthApiUrl}/auth/login`, request))
    const { outcome } = response
    if (outcome === 'done') return readAccount(response.record)
    if (outcome === 'refused') return readRefusal(response)
    if (outcome === 'tooManyRequests' || attempt >= attempts) return outage(FAULT_TEXTS[outcome])
    await new Promise(resolve => setTimeout(resolve, SIGNIN_RETRY_PAUSE_MS))
  }
}

function readAccount({ user, profiles }: PlainObject): PostLoginResult {
  // Without the account's record, the service has neither accepted nor refused the account.
  if (!isPlainObject(user)) return outage('error_auth_unknown')
  const { get, put } = isPlainObject(profiles) ? profiles : ({} as PlainObject)
  const urls = get && put ? { get: String(get), put: String(put) } : undefined
  return { success: true, user: coerce(AccountUserSchema, user) as AccountUser, profiles: urls }
}

/** The service's own reason for the refusal has priority over the general text. */
function readRefusal({ status, record, reason, isServiceRefusal }: ServiceResponse): SignInFailure {
  const isUnauthorized = status === 401
  const refuse = isUnauthorized || isServiceRefusal ? refusal : requestRefusal
  const text = translateReason(reason || (isUnauthorized && record.error === undefined && record.message))
  return { ...refuse(isUnauthorized ? 'error_credentials' : 'error_auth_unknown'), ...(text && { error: text }) }
}

export const serviceQuery = (): string => toQueryString(serviceNames())

/** Responses and URLs may contain passwords, which must neither be cached nor passed on as a referrer. */
export const getFromAppApi = (path: string) =>
  fetchWithTimeout(getGlobals().AppApiUrl + path, {
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
  })

export const postToAppApi = (path: string, body?: object) =>
  fetchWithTimeout(getGlobals().AppApiUrl + path, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  })

export async function registerDeviceToken(token: string, user: string, uuid: string, model: string): Promise<void> {
  const timestamp = serviceTimeSeconds()
  await postToAppApi(`/register/devicetoken?${serviceQuery()}`, { username: user, uuid, token, model, timestamp })
}

/** Like `serviceQuery`, but with other parameter names and without percent-encoding. */
export function instanceQuery(crm = serviceNames().service): string {
  const { client, deployment } = serviceNames()
  return `instance=${client}&cms=${deployment}&crm=${crm}`
}

/** Reports the first use of an account that is still pending. */
export async function announceFirstUse({ crm = '', customer, base_product }: AccountUser): Promise<void> {
  const ids = `customer_id=${customer?._id ?? ''}&product_id=${base_product?.product?._id ?? ''}`
  await postToAppApi(`/auth/announce?${instanceQuery(crm)}&${ids}`)
}
