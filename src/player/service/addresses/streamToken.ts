// Addresses that a CDN answers only for a while, and only to this device.
import { isInOtherNetwork, tryFetchIpAddress } from '../../../account/service/signIn/deviceLocation'
import { serviceTimeSeconds } from '../../../app/clocks/serviceClock'
import { withTimeout } from '../../../app/requests/withTimeout'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { markStartStep } from '../startMarks'
import { withParameter } from './catchup'

export type StreamSecurity = Partial<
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

export async function getToken({ security }: { security?: StreamSecurity }, url: string, type: 'vod' | 'live' = 'vod') {
  const scheme = !security?.akamai_token_v3 && SCHEMES.find(({ flag }) => security?.[flag])
  const key = scheme && authStore.getState().tk?.[scheme.keyName]
  if (!url || !key) return url
  // By whole hours, so that an address that was fetched ahead is still the same when it is played.
  const expiry = (Math.ceil(serviceTimeSeconds() / HOUR) + LIFE_HOURS[type]) * HOUR
  return scheme.sign({ url, key, expiry, ip: await ipAddress() })
}

/** A lookup without an answer holds up no title that may play with the address that is known. */
const LOOKUP_MS = 2000

async function ipAddress(): Promise<string> {
  const { ipAddress: held } = deviceStore.getState()
  if (!held || isInOtherNetwork()) {
    markStartStep('ip_acquisition_start')
    const reading = readIpAddress()
    await (held ? withTimeout(reading, LOOKUP_MS) : reading)
    markStartStep('ip_acquisition_end')
  }
  return deviceStore.getState().ipAddress
}

/** Whether there was an answer. */
async function readIpAddress(): Promise<boolean> {
  const found = await tryFetchIpAddress()
  if (found) deviceStore.setState({ ipAddress: found })
  return found !== undefined
}

/** What fails again right after a lookup has another reason. */
const RENEWAL_PAUSE_MS = 60_000
let renewedAt = 0

/**
 * For a stream that fails. Routers and devices that slept get new addresses without a word from the browser, and then the
 * CDN refuses what is signed for the old one. True when the next try is signed for another than `signedFor`: a download or
 * the audio may have found the new one first.
 */
export async function refreshIpAddress(signedFor = deviceStore.getState().ipAddress): Promise<boolean> {
  const { ipAddress: held } = deviceStore.getState()
  const signsStreams = authStore.getState().tk !== null
  if (!signsStreams || !held) return false
  const mayLookUp = held === signedFor && Math.abs(Date.now() - renewedAt) >= RENEWAL_PAUSE_MS
  if (mayLookUp && (await readIpAddress())) renewedAt = Date.now()
  return deviceStore.getState().ipAddress !== signedFor
}
