// The IP address and the location of this device, as the internet sees them.

import { addresses } from '../../../app/deployment/globals'
import { fetchWithTimeout, HttpError } from '../../../app/requests/fetchWithTimeout'
import { type AppState, appStore } from '../../../app/stores/appStore'
import { contentStore } from '../../../app/stores/contentStore'
import { retrieveJson, storeJson } from '../../../app/stores/jsonStorage'
import { type Reachability, reachability } from '../../../host/reachability'
import { languageCodes } from './countries'
import { withSecondTry } from './withSecondTry'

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
  withSecondTry(async () => {
    const response = await fetchWithTimeout(addresses().contentCdn + file, { cache: 'no-cache' })
    if (!response.ok) throw new HttpError(response.status, ` for ${file}`)
    return response.json()
  })

let lookedUpIn: Reachability | undefined

/** Fails when the lookup does. */
export async function fetchIpAddress(): Promise<string | undefined> {
  const network = reachability()
  const { ip } = await lookUp('ip.php')
  if (ip) lookedUpIn = network
  return ip || undefined
}

/** Undefined when the lookup fails. */
export const tryFetchIpAddress = () => fetchIpAddress().catch(() => undefined)

/** A phone that leaves its Wi-Fi has another address. */
export const isInOtherNetwork = (): boolean => lookedUpIn !== reachability()

/** Undefined when the lookup fails. The town of many addresses isn't known, but their country is. */
export async function getUserLocation(): Promise<DeviceLocation | undefined> {
  try {
    const { country: code, city, latitude, longitude } = await lookUp('location.php')
    if (!code) return undefined
    const place = {
      city: city ? city.charAt(0).toUpperCase() + city.slice(1).toLowerCase() : '',
      country: languageCodes.find(country => country.code === code)?.name ?? DEFAULT_LOCATION.country,
      latitude: latitude ?? '',
      longitude: longitude ?? '',
      iso2: code,
      countryIso2: code,
    }
    void storeJson('LastPlace', place)
    return place
  } catch {
    return undefined
  }
}

/** Where the device was when a lookup last succeeded. */
export const lastLocation = async (): Promise<DeviceLocation> =>
  (await retrieveJson<DeviceLocation>('LastPlace')) ?? DEFAULT_LOCATION

/** Titles are licensed by country: once the device has crossed a border, its catalogue is old. */
export async function noticeCountryChange(): Promise<void> {
  const place = await getUserLocation()
  if (!place || place.countryIso2 === appStore.getState().countryIso2) return
  appStore.setState(place)
  // 0 says that none was loaded yet.
  contentStore.setState(({ dataLoadedTimestamp }) => ({ dataLoadedTimestamp: Math.min(dataLoadedTimestamp, 1) }))
}
