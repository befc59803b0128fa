// What an ad server wants to be told about a moment, and names in the addresses that it gives.
import { serviceTime } from '../../../app/clocks/serviceClock'

export type AdMoment = {
  /** The address of the ad's file. */
  asset: string
  /** Seconds into the ad, and into the film beneath. */
  adTime: number
  filmTime: number
  /** In pixels of the page. */
  width: number
  height: number
  errorCode?: number
}

const playhead = (seconds: number) => new Date(1000 * seconds).toISOString().slice(11, 23)

const valuesOf = ({ asset, adTime, filmTime, width, height, errorCode }: AdMoment): Record<string, unknown> => ({
  ADPLAYHEAD: playhead(adTime),
  ASSETURI: asset,
  // All ads come before the film.
  BREAKPOSITION: 1,
  CACHEBUSTING: String(Math.random()).slice(2, 10).padEnd(8, '0'),
  CONTENTPLAYHEAD: playhead(filmTime),
  ERRORCODE: errorCode,
  MEDIAPLAYHEAD: playhead(filmTime),
  PLAYERSIZE: `${width},${height}`,
  TIMESTAMP: new Date(serviceTime()).toISOString(),
})

/** Some servers write the brackets encoded. What nobody here can tell stays as it is. */
export function withMacros(address: string, moment: AdMoment): string {
  const values = valuesOf(moment)
  return address.replace(/(?:\[|%5B)([A-Z]+)(?:\]|%5D)/gi, (macro, name: string) => {
    const value = values[name.toUpperCase()]
    return value === undefined ? macro : encodeURIComponent(String(value))
  })
}
