// Asks an ad server for the linear ads of a break.
import { fetchWithTimeout } from '../../../app/requests/fetchWithTimeout'

export type LinearAd = {
  url: string
  duration?: number
  /** From when on it may be skipped. */
  skipOffset?: number
  /** Who is told what: "impression", "error", and the events of playback by their VAST names. */
  trackers: { event: string; url: string }[]
}

/** One place in a break: the ad for it, and those that stand in if it doesn't play. */
export type AdPlace = LinearAd[]

/** The viewer is waiting for the film meanwhile. */
const TIME_LIMIT_MS = 4000
/** What a silent server leaves of it to the other ads of an answer. */
const REST_MS = 1000
const MOST_WRAPPERS = 4

const addressIn = (element: Element | null | undefined): string | undefined => {
  const text = element?.textContent?.trim() ?? ''
  if (text.startsWith('//')) return (location.protocol === 'http:' ? 'http:' : 'https:') + text
  return /^https?:\/\//i.test(text) ? text : undefined
}

/** "00:00:05", or a share of the whole such as "25%". */
export function vastSeconds(text: string | null | undefined, whole?: number): number | undefined {
  if (!text) return undefined
  const seconds = text.trim().endsWith('%')
    ? (Number.parseFloat(text) / 100) * (whole ?? Number.NaN)
    : text.split(':').reduce((sum, part) => sum * 60 + Number(part), 0)
  return Number.isFinite(seconds) ? seconds : undefined
}

const trackersIn = (ad: Element): LinearAd['trackers'] =>
  [...ad.querySelectorAll('Impression, Error, Linear Tracking')].flatMap(element => {
    const url = addressIn(element)
    return url ? { event: element.getAttribute('event') ?? element.tagName.toLowerCase(), url } : []
  })

function linearAdOf(ad: Element): LinearAd[] {
  const linear = ad.querySelector('Linear')
  const tooFar = (file: Element) => Math.abs(Number(file.getAttribute('width')) - window.innerWidth)
  const [file] = [...(linear?.querySelectorAll('MediaFile') ?? [])]
    .filter(file => /^video\/(mp4|webm)/.test(file.getAttribute('type') ?? '') && addressIn(file))
    .sort((one, other) => tooFar(one) - tooFar(other))
  if (!linear || !file) return []
  const duration = vastSeconds(linear.querySelector('Duration')?.textContent)
  const skipOffset = vastSeconds(linear.getAttribute('skipoffset'), duration)
  return [{ url: addressIn(file)!, duration, skipOffset, trackers: trackersIn(ad) }]
}

async function placesOf(ad: Element, wrappers: number, until: number): Promise<AdPlace[]> {
  const inner = addressIn(ad.querySelector('Wrapper > VASTAdTagURI'))
  if (!inner) return linearAdOf(ad).map(linear => [linear])
  const wrapped = wrappers < MOST_WRAPPERS ? await placesAt(inner, wrappers + 1, until).catch(() => []) : []
  const trackers = trackersIn(ad)
  return wrapped.map(place => place.map(each => ({ ...each, trackers: [...trackers, ...each.trackers] })))
}

async function placesAt(tag: string, wrappers: number, until: number): Promise<AdPlace[]> {
  const left = until - performance.now()
  const response = left > 0 ? await fetchWithTimeout(tag, {}, left) : undefined
  if (!response?.ok) return []
  // Nothing may stand before an XML declaration.
  const answer = new DOMParser().parseFromString((await response.text()).trim(), 'text/xml')
  const all = [...answer.querySelectorAll('VAST > Ad')]
  const placesFor = (ad: Element) => placesOf(ad, wrappers, all.length > 1 ? until - REST_MS : until)
  // Ads with a place in a sequence are one break; those without are spares, of which one is shown.
  const placeOf = (ad: Element) => Number(ad.getAttribute('sequence'))
  const pod = all.filter(placeOf).sort((one, other) => placeOf(one) - placeOf(other))
  const places = (await Promise.all(pod.map(placesFor))).flat()
  if (places.length > 0) return places
  const spares = all.filter(ad => !placeOf(ad))
  for (const [at, ad] of spares.entries()) {
    const [first, ...others] = await placesFor(ad)
    // Those that another server would have to be asked for can't stand in at once.
    if (first) return [[...first, ...spares.slice(at + 1).flatMap(linearAdOf)], ...others]
  }
  return []
}

/** An ad server that fails or is slow has no ads. */
export async function fetchAds(tags: readonly string[]): Promise<AdPlace[]> {
  const until = performance.now() + TIME_LIMIT_MS
  const tooLate = new Promise<AdPlace[]>(resolve => setTimeout(resolve, TIME_LIMIT_MS, []))
  return (await Promise.all(tags.map(tag => Promise.race([placesAt(tag, 0, until).catch(() => []), tooLate])))).flat()
}
