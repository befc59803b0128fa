// Whether the page was opened only to confirm a television's code, and not for watching.
import { isWeb } from '../../app/device/platform'
import { getQueryString } from '../../app/requests/queryString'
import { pageAddress } from '../../host/page'

/** To confirm the pairing code of a television. */
export function isOpenedForPairing(): boolean {
  const href = pageAddress()?.href ?? ''
  return href.includes('connect=true') || getQueryString(href).connect !== undefined
}

/** Such a browser is no device to watch on. */
export const isPairingOnlyBrowser = (): boolean => isWeb() && isOpenedForPairing()
