// Requests the linear ads of a break from ad servers.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { type AdMacroContext, type AdTracker, fireAdTrackers, replaceAdMacros } from './adMacros'

export type LinearAd = {
  /** The addresses of the ad's files, the best size first. */
  files: string[]
  duration?: number
  /** The position from which the ad may be skipped. */
  skipOffset?: number
  /** The advertiser's page. */
  clickThroughUrl?: string
  trackers: AdTracker[]
}

/** One slot of a break: an ad, and the ads that may replace it. */
export type AdWithFallbacks = LinearAd[]

/**
 * An ad server that hasn't responded after this time counts as having no ads, as the viewer is waiting for the title.
 */
const TIME_LIMIT_MS = 4000
/** If a response contains several ads, the requests for them end this much earlier. */
const RESERVED_MS = 1000
const MAX_WRAPPERS = 4

/** Error codes of the VAST standard. */
const WRAPPER_TIMEOUT = 301
const TOO_MANY_WRAPPERS = 302
const NO_AD = 303
const NO_FILE = 403

/** Replaces HTTP by HTTPS on an HTTPS page, where browsers may block requests to HTTP addresses. */
const withHttps = (address: string): string =>
  location.protocol === 'https:' ? address.replace(/^http:/i, 'https:') : address

function linkIn(element: Element | null): string | undefined {
  const text = element?.textContent?.trim() ?? ''
  if (text.startsWith('//')) return (location.protocol === 'http:' ? 'http:' : 'https:') + text
  return /^https?:\/\//i.test(text) ? text : undefined
}

const addressIn = (element: Element | null): string | undefined => {
  const address = linkIn(element)
  return address && withHttps(address)
}

/** Parses a time such as "00:00:05", or a share of the whole such as "25%". */
export function parseVastTime(text: string | null | undefined, whole?: number): number | undefined {
  if (!text) return undefined
  const seconds = text.trim().endsWith('%')
    ? (Number.parseFloat(text) / 100) * (whole ?? Number.NaN)
    : text.split(':').reduce((sum, part) => sum * 60 + Number(part), 0)
  return Number.isFinite(seconds) ? seconds : undefined
}

const durationOf = (ad: Element) => parseVastTime(ad.querySelector('Linear > Duration')?.textContent)

const EVENTS: Record<string, string> = { Impression: 'impression', Error: 'error', ClickTracking: 'click' }

const trackersIn = (ad: Element): AdTracker[] =>
  [...ad.querySelectorAll('Impression, Error, Linear Tracking, Linear ClickTracking')].flatMap(element => {
    const url = addressIn(element)
    const event = EVENTS[element.tagName] ?? element.getAttribute('event') ?? ''
    return url ? { event, url, offset: parseVastTime(element.getAttribute('offset'), durationOf(ad)) } : []
  })

function linearAdOf(ad: Element): LinearAd[] {
  const linear = ad.querySelector('Linear')
  const widthDifference = (file: Element) => Math.abs(Number(file.getAttribute('width')) - window.innerWidth)
  const files = [...(linear?.querySelectorAll('MediaFile') ?? [])]
    .filter(file => /^video\/(mp4|webm)/i.test(file.getAttribute('type') ?? ''))
    .sort((one, other) => widthDifference(one) - widthDifference(other))
    .flatMap(file => addressIn(file) ?? [])
  if (!linear || files.length === 0) return []
  const duration = durationOf(ad)
  const skipOffset = parseVastTime(linear.getAttribute('skipoffset'), duration)
  return [
    {
      files,
      duration,
      skipOffset,
      clickThroughUrl: linkIn(linear.querySelector('ClickThrough')),
      trackers: trackersIn(ad),
    },
  ]
}

/** `context`: the macro values at the time of the request. */
async function slotsOf(
  ad: Element,
  wrappers: number,
  deadline: number,
  context: AdMacroContext,
): Promise<AdWithFallbacks[]> {
  const reportError = (errorCode: number): AdWithFallbacks[] => {
    fireAdTrackers(trackersIn(ad), 'error', { ...context, errorCode })
    return []
  }
  const inner = addressIn(ad.querySelector('Wrapper > VASTAdTagURI'))
  if (!inner) {
    const linear = linearAdOf(ad)
    return linear.length > 0 ? [linear] : reportError(NO_FILE)
  }
  if (wrappers === MAX_WRAPPERS) return reportError(TOO_MANY_WRAPPERS)
  const wrapped = await fetchSlots(inner, wrappers + 1, deadline, context).catch(() => undefined)
  if (!wrapped?.length) return reportError(wrapped ? NO_AD : WRAPPER_TIMEOUT)
  const trackers = trackersIn(ad)
  return wrapped.map(slot => slot.map(each => ({ ...each, trackers: [...trackers, ...each.trackers] })))
}

async function fetchSlots(
  tag: string,
  wrappers: number,
  deadline: number,
  context: AdMacroContext,
): Promise<AdWithFallbacks[]> {
  const remainingMs = deadline - awakeTimeMs()
  const response = remainingMs > 0 ? await fetchWithTimeout(replaceAdMacros(tag, context), {}, remainingMs) : undefined
  if (!response?.ok) throw new Error('No response')
  // Trimmed, as white space before an XML declaration is a parse error.
  const vast = new DOMParser().parseFromString((await response.text()).trim(), 'text/xml')
  const all = [...vast.querySelectorAll('VAST > Ad')]
  if (all.length === 0) fireAdTrackers(trackersIn(vast.documentElement), 'error', { ...context, errorCode: NO_AD })
  const slotsFor = (ad: Element) => slotsOf(ad, wrappers, all.length > 1 ? deadline - RESERVED_MS : deadline, context)
  // Ads with a sequence number form one break, and one of the others replaces it if it has no ads.
  const sequenceOf = (ad: Element) => Number(ad.getAttribute('sequence'))
  const pod = all.filter(sequenceOf).sort((one, other) => sequenceOf(one) - sequenceOf(other))
  const slots = (await Promise.all(pod.map(slotsFor))).flat()
  if (slots.length > 0) return slots
  const spares = all.filter(ad => !sequenceOf(ad))
  for (const [at, ad] of spares.entries()) {
    const [first, ...others] = await slotsFor(ad)
    // A later ad that first has to be requested from another server can't be a fallback.
    if (first) return [[...first, ...spares.slice(at + 1).flatMap(linearAdOf)], ...others]
  }
  return []
}

/** An ad server that fails or is too slow counts as having no ads. */
export async function fetchAds(tags: readonly string[], context: AdMacroContext): Promise<AdWithFallbacks[]> {
  const deadline = awakeTimeMs() + TIME_LIMIT_MS
  const timeout = new Promise<AdWithFallbacks[]>(resolve => setTimeout(resolve, TIME_LIMIT_MS, []))
  const request = (tag: string) => fetchSlots(withHttps(tag), 0, deadline, context).catch(() => [])
  return (await Promise.all(tags.map(tag => Promise.race([request(tag), timeout])))).flat()
}
