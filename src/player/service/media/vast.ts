// Asks an ad server for the linear ads of a break.
import { fetchWithTimeout } from '../../../app/fetchWithTimeout'

export type LinearAd = {
  url: string
  duration?: number
  /** From when on it may be skipped. */
  skipOffset?: number
  /** Who is told what: "impression", "error", and the events of playback by their VAST names. */
  trackers: { event: string; url: string }[]
}

/** The viewer is waiting for the film meanwhile. */
const TIME_LIMIT_MS = 4000
const MOST_WRAPPERS = 4

const addressIn = (element: Element | null | undefined): string | undefined => {
  const text = element?.textContent?.trim()
  return text && /^https?:\/\//i.test(text) ? text : undefined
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

async function adsAt(tag: string, wrappers: number): Promise<LinearAd[]> {
  const response = await fetchWithTimeout(tag, {}, TIME_LIMIT_MS)
  if (!response.ok) return []
  const all = [...new DOMParser().parseFromString(await response.text(), 'text/xml').querySelectorAll('VAST > Ad')]
  // Ads with a place in a sequence are one break; those without are spares, of which one is shown.
  const placeOf = (ad: Element) => Number(ad.getAttribute('sequence'))
  const pod = all.filter(placeOf).sort((one, other) => placeOf(one) - placeOf(other))
  const ads = (pod.length > 0 ? pod : all.slice(0, 1)).map(async ad => {
    const inner = addressIn(ad.querySelector('Wrapper > VASTAdTagURI'))
    if (!inner) return linearAdOf(ad)
    const wrapped = wrappers < MOST_WRAPPERS ? await adsAt(inner, wrappers + 1).catch(() => []) : []
    return wrapped.map(each => ({ ...each, trackers: [...trackersIn(ad), ...each.trackers] }))
  })
  return (await Promise.all(ads)).flat()
}

/** An ad server that fails or is slow has no ads. */
export async function fetchAds(tags: readonly string[]): Promise<LinearAd[]> {
  const tooLate = new Promise<LinearAd[]>(resolve => setTimeout(resolve, TIME_LIMIT_MS, []))
  return (await Promise.all(tags.map(tag => Promise.race([adsAt(tag, 0).catch(() => []), tooLate])))).flat()
}
