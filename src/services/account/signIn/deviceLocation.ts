import { OFFLINE_FALLBACK_MS } from '../../../base/app/constants'
import { addresses } from '../../../base/app/deployment/globals'
import { DEFAULT_FETCH_TIMEOUT_MS, fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { reportsFailure, toHttpError, toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { type AppState, appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { type Reachability, reachability } from '../../../base/host/reachability'
import { languageCodes } from './countries'
import type { IsCurrent } from './signInGuard'
import { withOneRetry } from './withOneRetry'

type DeviceLocation = Pick<AppState, 'city' | 'country' | 'latitude' | 'longitude' | 'iso2' | 'countryIso2'>

export const DEFAULT_LOCATION: DeviceLocation = {
  city: 'New York',
  country: 'United States',
  latitude: '40.7128',
  longitude: '-74.0060',
  countryIso2: 'US',
  iso2: 'us',
}

const lookUp = (file: string): Promise<Record<string, string | null | undefined>> =>
  withOneRetry(async () => {
    const response = await fetchWithTimeout(addresses().contentCdn + file, { cache: 'no-cache' })
    if (!response.ok) throw await toHttpError(response, ` for ${file}`)
    const record = await response.json()
    if (reportsFailure(record)) throw toUnexpectedBodyError(record, ` for ${file}`)
    return record
  })

let networkOfLookup: Reachability | undefined

/** Rejects if the lookup fails. */
export async function fetchIpAddress(): Promise<string | undefined> {
  const network = reachability()
  const { ip } = await lookUp('ip.php')
  if (ip) networkOfLookup = network
  return ip || undefined
}

export const tryFetchIpAddress = () => fetchIpAddress().catch(() => undefined)

/** Whether the IP address may have changed since the lookup. */
export const hasNetworkChanged = (): boolean => networkOfLookup !== reachability()

/** Undefined if the country can't be found. `city` may be empty. */
export async function getUserLocation(): Promise<DeviceLocation | undefined> {
  try {
    const { country: code, city, latitude, longitude } = await lookUp('location.php')
    if (!code) return undefined
    const location = {
      city: city ? city.charAt(0).toUpperCase() + city.slice(1).toLowerCase() : '',
      country: languageCodes.find(country => country.code === code)?.name ?? DEFAULT_LOCATION.country,
      latitude: latitude ?? '',
      longitude: longitude ?? '',
      iso2: code,
      countryIso2: code,
    }
    void storeJson('LastPlace', location)
    return location
  } catch {
    return undefined
  }
}

/** Returns whether `appStore` was updated. */
export async function refreshLocation(isCurrent: IsCurrent = () => true): Promise<boolean> {
  const location = await getUserLocation()
  if (!location || !isCurrent()) return false
  const { countryIso2 } = appStore.getState()
  appStore.setState(location)
  // Marks the catalogue as outdated, because it depends on the country. Unlike 0, 1 shows that one was loaded.
  if (location.countryIso2 !== countryIso2)
    contentStore.setState(({ dataLoadedTimestamp }) => ({ dataLoadedTimestamp: Math.min(dataLoadedTimestamp, 1) }))
  return true
}

/**
 * Both tell whether the lookup has updated `appStore`. `soon` waits as long as one request may take, because a viewer
 * mustn't be refused for a country that isn't known yet.
 */
export type LocationLookup = { current: Promise<boolean>; soon: Promise<boolean> }

/** Without a location from an earlier start, waits for the lookup, but not for long: most products need no country. */
export async function locateDevice(isCurrent: IsCurrent): Promise<LocationLookup> {
  const earlier = await retrieveJson<DeviceLocation>('LastPlace')
  if (earlier && isCurrent()) appStore.setState(earlier)
  const current = refreshLocation(isCurrent)
  const soon = withTimeout(current, DEFAULT_FETCH_TIMEOUT_MS).then(Boolean)
  if (!earlier && !(await withTimeout(current, OFFLINE_FALLBACK_MS)) && isCurrent()) appStore.setState(DEFAULT_LOCATION)
  return { current, soon }
}
