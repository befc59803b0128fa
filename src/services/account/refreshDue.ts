import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { backoffDelay, jitter } from '../../base/app/clocks/jitter'
import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { contentStore } from '../../base/app/stores/contentStore'
import { onConnected } from '../../base/app/stores/deviceStore'
import { isGuideOld } from '../content/guide/epgBundles'

// The jitter separates devices that loaded their catalogue together after an outage.
const MAX_CATALOGUE_AGE_SECONDS = 86_400 + jitter(3600)

export const isCatalogueOld = (): boolean =>
  contentStore.getState().dataLoadedTimestamp + MAX_CATALOGUE_AGE_SECONDS < serviceTimeSeconds()

export const isRefreshDue = (): boolean => isGuideOld() || isCatalogueOld()

const BACKOFF_MS = { first: 10_000, longest: 600_000 }

let failures = 0
let failedAt = 0
let backoffMs = 0
let stopListening = () => {}

/** `isComplete`: the load needs no retry. */
export function recordLoadResult(isComplete: boolean): void {
  stopListening()
  failures = isComplete ? 0 : failures + 1
  failedAt = elapsedTimeMs()
  backoffMs = failures > 1 ? backoffDelay(failures - 2, BACKOFF_MS) : 0
  if (isComplete) return
  stopListening = onConnected(() => {
    failures = 0
    backoffMs = 0
  })
}

/** Whether the last recorded load was incomplete, and the connection hasn't been restored since. */
export const wasLoadIncomplete = (): boolean => failures > 0

/** After an incomplete load, the first retry is allowed at once, and later ones get backoff. */
export const isBackingOff = (): boolean => elapsedTimeMs() - failedAt < backoffMs
