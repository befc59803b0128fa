// Addresses that a CDN answers only for a while, and only to this device.
import { isInOtherNetwork, lookUpIpAddress } from '../../../account/service/signIn/whereabouts'
import { nowInSeconds } from '../../../app/minuteClock'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { markStart } from '../startMarks'
import { withParameter } from './catchup'

export type Security = Partial<
  Record<'akamai_token_v3' | 'akamai_token' | 'flussonic_token' | 'legacy_token', unknown>
> & {
  drm?: { drm_enabled?: unknown; drm_type?: string }
}

type Signing = { url: string; key: string; ip: string; expiry: number }

const HOUR = 3600
/** Long enough for an evening on one channel. */
const LIFE_HOURS = { vod: 12, live: 24 }

/** The token is good for the stream's whole folder: its catch-up addresses lie there too. */
async function signFolder({ url, key, ip, expiry }: Signing): Promise<string> {
  const { hmacSha256 } = await import('./hmacSha256')
  const folder = new URL('.', new URL(url, 'http://localhost')).pathname
  return withParameter(url, `token=${expiry}-${hmacSha256(key, `${folder}${expiry}${ip}`)}`)
}

/** The first one that an item asks for signs. A CDN that wants another form gets a function of its own here. */
const SCHEMES = [
  { flag: 'akamai_token', keyName: 'ak', sign: signFolder },
  { flag: 'flussonic_token', keyName: 'fl', sign: signFolder },
  { flag: 'legacy_token', keyName: 'akl', sign: signFolder },
] as const

export async function getToken({ security }: { security?: Security }, url: string, type: 'vod' | 'live' = 'vod') {
  const scheme = !security?.akamai_token_v3 && SCHEMES.find(({ flag }) => security?.[flag])
  const key = scheme && authStore.getState().tk?.[scheme.keyName]
  if (!url || !key) return url
  // By whole hours, so that an address that was fetched ahead is still the same when it is played.
  const expiry = (Math.ceil(nowInSeconds() / HOUR) + LIFE_HOURS[type]) * HOUR
  return scheme.sign({ url, key, expiry, ip: await ipAddress() })
}

async function ipAddress(): Promise<string> {
  const { ipAddress: held } = deviceStore.getState()
  if (!held || isInOtherNetwork()) {
    markStart('ip_acquisition_start')
    deviceStore.setState({ ipAddress: (await lookUpIpAddress()) ?? held })
    markStart('ip_acquisition_end')
  }
  return deviceStore.getState().ipAddress
}
