// Signs stream addresses, for a limited time and for the device's IP address.

import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { hasNetworkChanged, tryFetchIpAddress } from '../../account/signIn/deviceLocation'
import { markStartStep } from '../markStartStep'
import { withQueryParameter } from './catchup'

export type StreamSecurity = Partial<
  Record<'akamai_token_v3' | 'akamai_token' | 'flussonic_token' | 'legacy_token', unknown>
> & {
  drm?: { drm_enabled?: unknown; drm_type?: string }
}

type Signing = { url: string; key: string; ip: string; expiry: number }

const HOUR = 3600
/** A token is valid for many hours, as playback may stop when it expires. */
const TOKEN_LIFETIME_HOURS = { vod: 12, live: 24 }

/** The token is valid for the stream's whole folder. */
async function signFolder({ url, key, ip, expiry }: Signing): Promise<string> {
  const { hmacSha256 } = await import('./hmacSha256')
  const folder = new URL('.', new URL(url, 'http://localhost')).pathname
  return withQueryParameter(url, `token=${expiry}-${hmacSha256(key, `${folder}${expiry}${ip}`)}`)
}

/** A CDN with another token format needs its own `sign` function here. */
const SCHEMES = [
  { flag: 'akamai_token', keyName: 'ak', sign: signFolder },
  { flag: 'flussonic_token', keyName: 'fl', sign: signFolder },
  { flag: 'legacy_token', keyName: 'akl', sign: signFolder },
] as const

export async function getToken({ security }: { security?: StreamSecurity }, url: string, type: 'vod' | 'live' = 'vod') {
  const scheme = !security?.akamai_token_v3 && SCHEMES.find(({ flag }) => security?.[flag])
  const key = scheme && authStore.getState().tk?.[scheme.keyName]
  if (!url || !key) return url
  // Rounded up to whole hours: the address of a preloaded stream shouldn't change before it is played.
  const expiry = (Math.ceil(serviceTimeSeconds() / HOUR) + TOKEN_LIFETIME_HOURS[type]) * HOUR
  return scheme.sign({ url, key, expiry, ip: await ipAddress() })
}

/** After this time the last known IP address is used, if there is one. */
const LOOKUP_TIMEOUT_MS = 2000

async function ipAddress(): Promise<string> {
  const { ipAddress: known } = deviceStore.getState()
  if (!known || hasNetworkChanged()) {
    markStartStep('ip_acquisition_start')
    const lookup = lookUpIpAddress()
    await (known ? withTimeout(lookup, LOOKUP_TIMEOUT_MS) : lookup)
    markStartStep('ip_acquisition_end')
  }
  return deviceStore.getState().ipAddress
}

/** Returns whether the lookup succeeded. */
async function lookUpIpAddress(): Promise<boolean> {
  const found = await tryFetchIpAddress()
  if (found) deviceStore.setState({ ipAddress: found })
  return found !== undefined
}

/** `refreshIpAddress` makes no lookup for this long after its last successful one. */
const MIN_LOOKUP_INTERVAL_MS = 60_000
let lookedUpAt = 0

/** Returns whether streams have to be signed again for another IP address. */
export async function refreshIpAddress(signedFor = deviceStore.getState().ipAddress): Promise<boolean> {
  const { ipAddress: known } = deviceStore.getState()
  const signsStreams = authStore.getState().tk !== null
  if (!signsStreams || !known) return false
  const mayLookUp = known === signedFor && elapsedTimeMs() - lookedUpAt >= MIN_LOOKUP_INTERVAL_MS
  if (mayLookUp && (await lookUpIpAddress())) lookedUpAt = elapsedTimeMs()
  return deviceStore.getState().ipAddress !== signedFor
}
