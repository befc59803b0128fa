// The current time according to the service. A television's clock may be wrong by years, so it is corrected with the
// time in the service's responses.
import { browserStorage } from '../../host/stored/storage'

/**
 * The longest expected latency of a response. A device clock that is ahead of the response's time by less counts as
 * correct.
 */
const MAX_LATENCY_MS = 15_000
/** A larger drift between the device clock and `performance.now()` counts as a jump: the clock may have been set. */
const JUMP_MS = 60_000

const STORAGE_KEY = 'heardTime'

/** The last time from the service, with the device clock and `performance.now()` at that moment. */
let lastSync = storedTime()

/**
 * The last service time that an earlier session stored. The present can't be earlier, which corrects a device clock
 * that is years slow until a response arrives.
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

/** False before the first response, and after a jump of the device clock until the next response. */
export const isServiceTimeKnown = (): boolean =>
  Math.abs(Date.now() - lastSync.device - (performance.now() - lastSync.page)) <= JUMP_MS

/** The service's current time, in unix milliseconds. */
export function serviceTimeMs(): number {
  const device = Date.now()
  if (isServiceTimeKnown()) return lastSync.service + device - lastSync.device
  return Math.max(device, Math.floor(lastSync.service + performance.now() - lastSync.page))
}

/** The service's current time, in unix seconds. */
export const serviceTimeSeconds = (): number => Math.floor(serviceTimeMs() / 1000)

/** The catalogue's list files are requested again if they are older than this. */
export const CACHE_MAX_AGE_MS = 300_000

/**
 * For the URLs of files that may be up to `CACHE_MAX_AGE_MS` old. It changes on all devices at the same time, so that a
 * CDN can cache the response.
 */
export const cacheBustTime = (): number => Math.floor(serviceTimeMs() / CACHE_MAX_AGE_MS) * (CACHE_MAX_AGE_MS / 1000)
