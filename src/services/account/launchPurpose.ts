// Whether the page was opened to confirm a television's pairing code.
import { isWeb } from '../../base/app/device/platform'
import { getQueryString } from '../../base/app/requests/queryString'
import { pageAddress } from '../../base/host/page'

export function isOpenedForPairing(): boolean {
  const href = pageAddress()?.href ?? ''
  return href.includes('connect=true') || getQueryString(href).connect !== undefined
}

/** A browser that is only used for pairing isn't counted as a device of the account. */
export const isPairingOnlyBrowser = (): boolean => isWeb() && isOpenedForPairing()
