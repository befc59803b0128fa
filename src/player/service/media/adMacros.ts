// What an ad server is told, and the moment that it names in the addresses for that.
import { serviceTimeMs } from '../../../app/clocks/serviceClock'

/** Undefined: not known, or not yet. */
export type AdMacroContext = {
  /** The address of the ad's file. */
  asset?: string
  /** Seconds into the ad, and into the film beneath. */
  adTime?: number
  filmTime?: number
  /** In pixels of the page. */
  width: number
  height: number
  errorCode?: number
}

/** `event`: "impression", "error", "click", and those of playback by their VAST names. */
export type AdTracker = {
  event: string
  url: string
  /** How far into the ad, in seconds, a "progress" is. */
  offset?: number
}

const playhead = (seconds = Number.NaN) =>
  Number.isFinite(seconds) ? new Date(1000 * seconds).toISOString().slice(11, 23) : undefined

const valuesOf = ({ asset, adTime, filmTime, width, height, errorCode }: AdMacroContext): Record<string, unknown> => ({
  ADPLAYHEAD: playhead(adTime),
  ASSETURI: asset,
  // All ads come before the film.
  BREAKPOSITION: 1,
  CACHEBUSTING: String(Math.random()).slice(2, 10).padEnd(8, '0'),
  CONTENTPLAYHEAD: playhead(filmTime),
  ERRORCODE: errorCode,
  MEDIAPLAYHEAD: playhead(filmTime),
  PLAYERSIZE: `${width},${height}`,
  TIMESTAMP: new Date(serviceTimeMs()).toISOString(),
})

/** Some servers write the brackets encoded. What nobody here can tell stays as it is. */
export function withMacros(address: string, moment: AdMacroContext): string {
  const values = valuesOf(moment)
  return address.replace(/(?:\[|%5B)([A-Z]+)(?:\]|%5D)/gi, (macro, name: string) => {
    const value = values[name.toUpperCase()]
    return value === undefined ? macro : encodeURIComponent(String(value))
  })
}

export function fireAdTrackers(trackers: readonly AdTracker[], event: string, moment: AdMacroContext): void {
  for (const { url } of trackers.filter(tracker => tracker.event === event)) {
    fetch(withMacros(url, moment), { mode: 'no-cors', keepalive: true }).catch(() => {})
  }
}
