// Where this device is, as the internet sees it.
import { fetchWithTimeout } from '../../../app/fetchWithTimeout'
import { addresses } from '../../../app/globals'
import type { AppState } from '../../../app/stores/appStore'
import { type Reachability, reachability } from '../../../host/reachability'
import { languageCodes } from './countries'

type Place = Pick<AppState, 'city' | 'country' | 'latitude' | 'longitude' | 'iso2' | 'countryIso2'>

export const DEFAULT_PLACE: Place = {
  city: 'New York',
  country: 'United States',
  latitude: '40.7128',
  longitude: '-74.0060',
  countryIso2: 'US',
  iso2: 'us',
}

async function lookUp(file: string): Promise<Record<string, string | undefined>> {
  const response = await fetchWithTimeout(addresses().contentCdn + file, { cache: 'no-cache' })
  return response.json()
}

let lookedUpIn: Reachability | undefined

/** Undefined when the lookup fails. */
export async function lookUpIpAddress(): Promise<string | undefined> {
  const network = reachability()
  try {
    const { ip } = await lookUp('ip.php')
    if (ip) lookedUpIn = network
    return ip || undefined
  } catch {
    return undefined
  }
}

/** A phone that leaves its Wi-Fi has another address. */
export const isInOtherNetwork = (): boolean => lookedUpIn !== reachability()

export async function getUserLocation(): Promise<Place> {
  try {
    const { country: code = '', city, latitude = '', longitude = '' } = await lookUp('location.php')
    if (typeof city !== 'string') return DEFAULT_PLACE
    return {
      city: city.charAt(0).toUpperCase() + city.slice(1).toLowerCase(),
      country: languageCodes.find(country => country.code === code)?.name ?? DEFAULT_PLACE.country,
      latitude,
      longitude,
      iso2: code,
      countryIso2: code,
    }
  } catch {
    return DEFAULT_PLACE
  }
}
