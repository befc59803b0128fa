// Looks up the public IP address and the location of this device.

import { addresses } from '../../../base/app/deployment/globals'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { reportsFailure, toContentError, toHttpError } from '../../../base/app/requests/serviceResponse'
import { type AppState, appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { type Reachability, reachability } from '../../../base/host/reachability'
import { languageCodes } from './countries'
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
    if (reportsFailure(record)) throw toContentError(record, ` for ${file}`)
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

/** Undefined if the lookup fails. */
export const tryFetchIpAddress = () => fetchIpAddress().catch(() => undefined)

/** Whether the IP address may have changed since the lookup, for example because a phone has left its Wi-Fi. */
export const isInOtherNetwork = (): boolean => networkOfLookup !== reachability()

/** Undefined if the lookup fails. `city` may be empty: many IP addresses only reveal the country. */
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

/** The location of the last successful lookup. */
export const lastLocation = async (): Promise<DeviceLocation> =>
  (await retrieveJson<DeviceLocation>('LastPlace')) ?? DEFAULT_LOCATION

/** Titles are licensed by country, so the catalogue must be loaded again in another country. */
export async function checkCountryChange(): Promise<void> {
  const location = await getUserLocation()
  if (!location || location.countryIso2 === appStore.getState().countryIso2) return
  appStore.setState(location)
  // 1 marks the catalogue as outdated. 0 stays, because it means that none was loaded yet.
  contentStore.setState(({ dataLoadedTimestamp }) => ({ dataLoadedTimestamp: Math.min(dataLoadedTimestamp, 1) }))
}
