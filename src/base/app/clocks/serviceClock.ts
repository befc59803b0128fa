// The current time according to the service's responses.
import { browserStorage } from '../../host/stored/storage'

/** A device clock that is ahead of a response's time by less than this counts as correct. */
const MAX_LATENCY_MS = 15_000
/** A larger drift between the device clock and `performance.now()` counts as a jump: the clock may have been set. */
const JUMP_MS = 60_000

const STORAGE_KEY = 'heardTime'

/** `device` is -Infinity until a response has told the time. */
let lastSync = storedTime()

/** The last stored service time, which is a lower limit for the current time until the first response. */
function storedTime(): Record<'service' | 'device' | 'page', number> {
  let service = 0
  try {
    service = Number(browserStorage.get(STORAGE_KEY)) || 0
  } catch {}
  return { service, device: -Infinity, page: performance.now() }
}

export function syncServiceTime(ms: number): void {
  const device = Date.now()
  const isDeviceClockCorrect = ms <= device && device < ms + MAX_LATENCY_MS
  lastSync = { service: isDeviceClockCorrect ? device : ms, device, page: performance.now() }
  try {
    browserStorage.set(STORAGE_KEY, String(lastSync.service))
  } catch {}
}

/** Whether a response has told the time, and the device clock hasn't jumped since. */
export const isServiceTimeKnown = (): boolean =>
  Math.abs(Date.now() - lastSync.device - (performance.now() - lastSync.page)) <= JUMP_MS

/**
 * `now` is right after a correction of the device clock, `service + now - device` after the device slept. The earlier
 * of the two counts, unless it is before `earliest`.
 */
export function serviceTimeMs(): number {
  const { service, device, page } = lastSync
  const now = Date.now()
  const earliest = service + performance.now() - page
  return Math.floor(Math.max(earliest, Math.min(now, service + now - device)))
}

export const serviceTimeSeconds = (): number => Math.floor(serviceTimeMs() / 1000)

export const CACHE_MAX_AGE_MS = 300_000

/**
 * The current time in unix seconds, rounded down to five minutes: devices then request the same URL, which a CDN can
 * cache.
 */
export const cacheBustTime = (): number => Math.floor(serviceTimeMs() / CACHE_MAX_AGE_MS) * (CACHE_MAX_AGE_MS / 1000)
