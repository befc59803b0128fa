import { getGlobals } from '../../../base/app/deployment/globals'
import { isIOS, isPhone, isTablet, isTV, isWeb, selectPlatform } from '../../../base/app/device/platform'
import type { ProductFile } from '../../../base/schemas/product'
import type { UserDevice } from '../../../base/schemas/profiles'
import { isActiveDevice, withoutRevoked } from '../../profiles/devices'
import { ACCEPTED, refusal, type SignInResult } from './signInResult'

type DeviceTypes = NonNullable<NonNullable<ProductFile['settings']>['devices']>

/** Desktop browsers need an explicit flag, or a tester's account. */
export function allowsThisDeviceType(types: DeviceTypes, username: string): boolean {
  const { mediaplayers, smart_tvs, tablets, phones, web } = types
  if (isTV()) {
    const flag = selectPlatform({ ...mediaplayers, ...smart_tvs, vega: mediaplayers?.firetv })
    return flag !== false
  }
  if (isTablet() || isPhone()) {
    if (isWeb()) return (web?.osx || web?.windows) !== false
    return (isTablet() ? tablets : phones)?.[isIOS() ? 'ios' : 'android'] !== false
  }
  const { QaAccountMarker } = getGlobals()
  return web?.osx === true || web?.windows === true || (QaAccountMarker !== '' && username.includes(QaAccountMarker))
}

/** The first device of an account is allowed. */
export function isWithinDeviceLimit(uniqueId: string, devices: readonly UserDevice[], maxDevices: number): boolean {
  const signedIn = withoutRevoked(devices)
  if (signedIn.length === 0) return true
  const recent = signedIn.filter(device => isActiveDevice(device))
  return recent.some(({ uuid }) => uuid === uniqueId) || recent.length < maxDevices
}

export function checkGeoLock(product: ProductFile, country: string, ipAddress: string): SignInResult {
  const countries = product.settings?.geolocks?.countries ?? []
  if (countries.length > 0 && !countries.includes(country)) return refusal('error_country')
  return checkIpLock(product, ipAddress)
}

/** A product without the list `ip_access` is damaged, and allows no network. */
export function checkIpLock(product: ProductFile, ipAddress: string): SignInResult {
  const allowed = product.settings?.ip_access
  const isAllowed = allowed && (allowed.length === 0 || allowed.some(({ ip_address }) => ip_address === ipAddress))
  return isAllowed ? ACCEPTED : refusal('error_network')
}
