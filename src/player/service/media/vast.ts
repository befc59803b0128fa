// Asks an ad server for the linear ads of a break.
import { fetchWithTimeout } from '../../../app/requests/fetchWithTimeout'
import { type AdMacroContext, type AdTracker, fireAdTrackers, withMacros } from './adMacros'

export type LinearAd = {
  /** The same film, by how well it fits. */
  files: string[]
  duration?: number
  /** From when on it may be skipped. */
  skipOffset?: number
  /** Where a press leads. */
  page?: string
  trackers: AdTracker[]
}

/** One place in a break: the ad for it, and those that stand in if it doesn't play. */
export type AdSlot = LinearAd[]

/** The viewer is waiting for the film meanwhile. */
const TIME_LIMIT_MS = 4000
/** What a silent server leaves of it to the other ads of an answer. */
const REST_MS = 1000
const MOST_WRAPPERS = 4

/** What VAST calls it when another server doesn't answer, when there are too many, when they have no ad, and no file. */
const SILENT = 301
const TOO_MANY = 302
const NO_AD = 303
const NO_FILE = 403

/** A secure page may ask for nothing else, though it may lead there. */
const secured = (address: string): string =>
  location.protocol === 'https:' ? address.replace(/^http:/i, 'https:') : address

function pageIn(element: Element | null): string | undefined {
  const text = element?.textContent?.trim() ?? ''
  if (text.startsWith('//')) return (location.protocol === 'http:' ? 'http:' : 'https:') + text
  return /^https?:\/\//i.test(text) ? text : undefined
}

const addressIn = (element: Element | null): string | undefined => {
  const address = pageIn(element)
  return address && secured(address)
}

/** "00:00:05", or a share of the whole such as "25%". */
export function vastSeconds(text: string | null | undefined, whole?: number): number | undefined {
  if (!text) return undefined
  const seconds = text.trim().endsWith('%')
    ? (Number.parseFloat(text) / 100) * (whole ?? Number.NaN)
    : text.split(':').reduce((sum, part) => sum * 60 + Number(part), 0)
  return Number.isFinite(seconds) ? seconds : undefined
}

const durationOf = (ad: Element) => vastSeconds(ad.querySelector('Linear > Duration')?.textContent)

const EVENTS: Record<string, string> = { Impression: 'impression', Error: 'error', ClickTracking: 'click' }

const trackersIn = (ad: Element): AdTracker[] =>
  [...ad.querySelectorAll('Impression, Error, Linear Tracking, Linear ClickTracking')].flatMap(element => {
    const url = addressIn(element)
    const event = EVENTS[element.tagName] ?? element.getAttribute('event') ?? ''
    return url ? { event, url, offset: vastSeconds(element.getAttribute('offset'), durationOf(ad)) } : []
  })

function linearAdOf(ad: Element): LinearAd[] {
  const linear = ad.querySelector('Linear')
  const tooFar = (file: Element) => Math.abs(Number(file.getAttribute('width')) - window.innerWidth)
  const files = [...(linear?.querySelectorAll('MediaFile') ?? [])]
    .filter(file => /^video\/(mp4|webm)/i.test(file.getAttribute('type') ?? ''))
    .sort((one, other) => tooFar(one) - tooFar(other))
    .flatMap(file => addressIn(file) ?? [])
  if (!linear || files.length === 0) return []
  const duration = durationOf(ad)
  const skipOffset = vastSeconds(linear.getAttribute('skipoffset'), duration)
  return [{ files, duration, skipOffset, page: pageIn(linear.querySelector('ClickThrough')), trackers: trackersIn(ad) }]
}

/** `moment`: that of the request. */
async function placesOf(ad: Element, wrappers: number, until: number, moment: AdMacroContext): Promise<AdSlot[]> {
  const fail = (errorCode: number): AdSlot[] => {
    fireAdTrackers(trackersIn(ad), 'error', { ...moment, errorCode })
    return []
  }
  const inner = addressIn(ad.querySelector('Wrapper > VASTAdTagURI'))
  if (!inner) {
    const linear = linearAdOf(ad)
    return linear.length > 0 ? [linear] : fail(NO_FILE)
  }
  if (wrappers === MOST_WRAPPERS) return fail(TOO_MANY)
  const wrapped = await placesAt(inner, wrappers + 1, until, moment).catch(() => undefined)
  if (!wrapped?.length) return fail(wrapped ? NO_AD : SILENT)
  const trackers = trackersIn(ad)
  return wrapped.map(place => place.map(each => ({ ...each, trackers: [...trackers, ...each.trackers] })))
}

async function placesAt(tag: string, wrappers: number, until: number, moment: AdMacroContext): Promise<AdSlot[]> {
  const left = until - performance.now()
  const response = left > 0 ? await fetchWithTimeout(withMacros(tag, moment), {}, left) : undefined
  if (!response?.ok) throw new Error('No answer')
  // Nothing may stand before an XML declaration.
  const answer = new DOMParser().parseFromString((await response.text()).trim(), 'text/xml')
  const all = [...answer.querySelectorAll('VAST > Ad')]
  if (all.length === 0) fireAdTrackers(trackersIn(answer.documentElement), 'error', { ...moment, errorCode: NO_AD })
  const placesFor = (ad: Element) => placesOf(ad, wrappers, all.length > 1 ? until - REST_MS : until, moment)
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
export async function fetchAds(tags: readonly string[], moment: AdMacroContext): Promise<AdSlot[]> {
  const until = performance.now() + TIME_LIMIT_MS
  const tooLate = new Promise<AdSlot[]>(resolve => setTimeout(resolve, TIME_LIMIT_MS, []))
  const ask = (tag: string) => placesAt(secured(tag), 0, until, moment).catch(() => [])
  return (await Promise.all(tags.map(tag => Promise.race([ask(tag), tooLate])))).flat()
}
