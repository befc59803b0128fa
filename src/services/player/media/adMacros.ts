// Replaces macros in addresses, and sends the tracking requests for ads.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'

/** The values for the macros in an address. */
export type AdMacroContext = {
  /** The address of the ad's file. */
  asset?: string
  /** The position in the ad, in seconds. */
  adTime?: number
  /** The position in the title, in seconds. */
  filmTime?: number
  /** The player's size in CSS pixels. */
  width: number
  height: number
  errorCode?: number
}

/** `event`: "impression", "error", "click", or the VAST name of a playback event. */
export type AdTracker = {
  event: string
  url: string
  /** The position in the ad, in seconds, at which a "progress" event is due. */
  offset?: number
}

const playhead = (seconds = Number.NaN) =>
  Number.isFinite(seconds) ? new Date(1000 * seconds).toISOString().slice(11, 23) : undefined

const valuesOf = ({ asset, adTime, filmTime, width, height, errorCode }: AdMacroContext): Record<string, unknown> => ({
  ADPLAYHEAD: playhead(adTime),
  ASSETURI: asset,
  // 1 stands for ads before the title.
  BREAKPOSITION: 1,
  CACHEBUSTING: String(Math.random()).slice(2, 10).padEnd(8, '0'),
  CONTENTPLAYHEAD: playhead(filmTime),
  ERRORCODE: errorCode,
  MEDIAPLAYHEAD: playhead(filmTime),
  PLAYERSIZE: `${width},${height}`,
  TIMESTAMP: new Date(serviceTimeMs()).toISOString(),
})

/** Replaces macros such as "[TIMESTAMP]", whose brackets some ad servers encode. */
export function replaceAdMacros(address: string, context: AdMacroContext): string {
  const values = valuesOf(context)
  return address.replace(/(?:\[|%5B)([A-Z]+)(?:\]|%5D)/gi, (macro, name: string) => {
    const value = values[name.toUpperCase()]
    return value === undefined ? macro : encodeURIComponent(String(value))
  })
}

export function fireAdTrackers(trackers: readonly AdTracker[], event: string, context: AdMacroContext): void {
  for (const { url } of trackers.filter(tracker => tracker.event === event)) {
    fetch(replaceAdMacros(url, context), { mode: 'no-cors', keepalive: true }).catch(() => {})
  }
}
