// A page may have been opened for something else than watching.
import { getQueryString } from '../../app/queryString'
import { pageAddress } from '../../host/page'

/** To confirm the pairing code of a television. */
export function isOpenedToConnect(): boolean {
  const href = pageAddress()?.href ?? ''
  return href.includes('connect=true') || getQueryString(href).connect !== undefined
}
