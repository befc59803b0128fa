// What the outside provider of identities is asked. Each answer is undefined when the request fails.
import { isWebTV } from '../../app/device/platform'
import { fetchWithTimeout } from '../../app/requests/fetchWithTimeout'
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

// An answer counts whatever its status, as long as it is a record.
async function ask(path: string, body: object): Promise<PlainObject | undefined> {
  try {
    const response = await fetchWithTimeout(`${getEvergentConfig()?.apiUrl ?? ''}${path}`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
    const reply: unknown = await response.json()
    return isPlainObject(reply) ? reply : undefined
  } catch {
    return undefined
  }
}

/** `sessionId` tells one visit of the page from another. */
export async function poolActivationCode(sessionId: string) {
  const { uniqueId, model } = deviceStore.getState()
  const reply = await ask('/device/activate', {
    environment: ENVIRONMENT,
    deviceDetails: {
      serialNo: uniqueId + sessionId,
      deviceName: model || 'Unknown',
      deviceType: 'tv',
      modelNo: uniqueId,
      appType: 'android',
      userAgent: (isWebTV() && deviceInfo.userAgent()) || 'Unknown',
    },
  })
  return (
    reply && {
      isVerified: reply.verified === true,
      activationCode: asText(reply.activationCode) ?? '',
      accessToken: asText(reply.accessToken) ?? '',
    }
  )
}

export const getAccessToken = async (authCode: string): Promise<string | undefined> =>
  asText((await ask('/auth/token', { environment: ENVIRONMENT, authCode }))?.accessToken)

/** The account behind the viewer's identity: user name and password of our own sign-in. */
export async function getContact(accessToken: string): Promise<SignInData | undefined> {
  const reply = await ask('/contact', { accessToken, environment: ENVIRONMENT })
  if (!isPlainObject(reply?.contact)) return undefined
  return { userId: asText(reply.cpCustomerID) ?? '', pass: asText(reply.contact.externalId) ?? '' }
}
