// A page may have been opened for something else than watching. Without the screen for it, it starts like any other.
import { getQueryString } from '../../app/queryString'
import { isRouteBuilt } from '../../app/routes/builtRoutes'
import { ScreenNames } from '../../app/routes/screenNames'
import { pageAddress } from '../../host/page'

function addressHas(key: string, mark: string): boolean {
  const href = pageAddress()?.href ?? ''
  return href.includes(mark) || getQueryString(href)[key] !== undefined
}

/** To confirm the pairing code of a television. */
export const isOpenedToConnect = () => isRouteBuilt(ScreenNames.LoginCode) && addressHas('connect', 'connect=true')

export const isOpenedToShare = () => isRouteBuilt(ScreenNames.Sharing) && addressHas('share', 'sharing=true')
