// Image ads from the operator's ad server. A request counts as a view of the ad.

import { addresses, joinUrl } from '../../base/app/deployment/globals'
import { isPhone } from '../../base/app/device/platform'
import { fetchWithTimeout } from '../../base/app/requests/fetchWithTimeout'
import { authStore } from '../../base/app/stores/authStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { asText, isPlainObject, recordsOf } from '../../base/schemas/values'
import { publicDeviceId } from '../account/signInMethods/guestAccount'
import { getCastoolaDeviceInfo } from '../player/addresses/adTag'
import { cacheBuster } from '../player/addresses/fastParams'

type Creative = { creative_url: string; orientation?: string }

export type CastoolaAdResponse = {
  /** For a full-screen ad: portrait images on phones, and landscape images on other devices. */
  creatives: Creative[]
  /** Empty if the ad has no link. */
  click_url: string
  click_trackers: string[]
}

type Placement = 'billboard' | 'fullscreen'
type AdStyling = { publisher_id?: string }

/** The ad for a billboard on this page. Undefined if there is none or the request fails. */
export const getCastoolaAds = (context: string, styling: AdStyling) => requestAd('billboard', context, styling)

export const getFullscreenAd = (context: string, styling: AdStyling) => requestAd('fullscreen', context, styling)

async function requestAd(
  placement: Placement,
  context: string,
  { publisher_id }: AdStyling,
): Promise<CastoolaAdResponse | undefined> {
  if (!publisher_id) return undefined
  try {
    const response = await fetchWithTimeout(adAddress(placement, context, publisher_id))
    if (response.status !== 200) return undefined
    const body: unknown = await response.json()
    if (!isPlainObject(body)) return undefined
    fireTrackers([...textsOf(body.impression_trackers), ...textsOf(body.conversion_trackers)])
    const creatives = creativesOf(body.creatives).filter(({ orientation }) => {
      return placement === 'billboard' || orientation === (isPhone() ? 'PORTRAIT' : 'LANDSCAPE')
    })
    if (creatives.length === 0) return undefined
    return { creatives, click_url: asText(body.click_url) ?? '', click_trackers: textsOf(body.click_trackers) }
  } catch {
    return undefined
  }
}

function adAddress(placement: Placement, context: string, publisher: string): string {
  const { deviceType, deviceOs } = getCastoolaDeviceInfo()
  const { consent, id } = profileStore.getState().currentProfile
  const query = {
    placement_name: placement,
    subscriber_id: encodeURI(authStore.getState().userId),
    device_type: deviceType,
    device_id: encodeURI(publicDeviceId()),
    consent: consent ?? true,
    // Empty before a profile is chosen.
    profile_id: encodeURI(id ?? ''),
    operating_system: deviceOs,
    context,
    bust: cacheBuster(),
  }
  const parameters = Object.entries(query).map(([key, value]) => `${key}=${value}`)
  return joinUrl(addresses().adServer, `/${publisher}/v2.5/ads/display?${parameters.join('&')}`)
}

const creativesOf = (list: unknown): Creative[] =>
  recordsOf(list).flatMap(({ creative_url, orientation }) =>
    typeof creative_url === 'string' && creative_url ? [{ creative_url, orientation: asText(orientation) }] : [],
  )

const textsOf = (list: unknown): string[] =>
  Array.isArray(list) ? list.filter((item): item is string => typeof item === 'string') : []

export function fireTrackers(trackers: readonly string[]): void {
  for (const address of trackers.filter(isWebAddress)) {
    fetch(address, { mode: 'no-cors', credentials: 'omit', referrerPolicy: 'no-referrer', keepalive: true }).catch(
      () => {},
    )
  }
}

/** Returns false for other schemes, which could run a script in this page, or open another application. */
export const isWebAddress = (address: string): boolean => /^https?:\/\//i.test(address)
