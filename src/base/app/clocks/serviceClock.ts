// The current time according to the service's responses, because a television's own clock may be wrong by years.
import { browserStorage } from '../../host/stored/storage'

/**
 * The longest expected latency of a response. A device clock that is ahead of the response's time by less counts as
 * correct.
 */
const MAX_LATENCY_MS = 15_000
/** A larger drift between the device clock and `performance.now()` counts as a jump: the clock may have been set. */
const JUMP_MS = 60_000

const STORAGE_KEY = 'heardTime'

/** `page` is a value of `performance.now()`. `device` is NaN until a response has told the time. */
let lastSync = storedTime()

/**
 * The last stored service time. The current time can't be earlier, even if the device clock says so.
 */
function storedTime(): Record<'service' | 'device' | 'page', number> {
  let service = 0
  try {
    service = Number(browserStorage.get(STORAGE_KEY)) || 0
  } catch {}
  return { service, device: Number.NaN, page: performance.now() }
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

export function serviceTimeMs(): number {
  const device = Date.now()
  if (isServiceTimeKnown()) return lastSync.service + device - lastSync.device
  return Math.max(device, Math.floor(lastSync.service + performance.now() - lastSync.page))
}

export const serviceTimeSeconds = (): number => Math.floor(serviceTimeMs() / 1000)

export const CACHE_MAX_AGE_MS = 300_000

/**
 * The current time in unix seconds, rounded down to five minutes: devices then request the same URL, which a CDN can
 * cache.
 */
export const cacheBustTime = (): number => Math.floor(serviceTimeMs() / CACHE_MAX_AGE_MS) * (CACHE_MAX_AGE_MS / 1000)
