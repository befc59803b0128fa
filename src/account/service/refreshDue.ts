// Whether what is shown has grown old, and whether it is worth asking for it again.

import { backoffDelay, jitter } from '../../app/clocks/jitter'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { contentStore } from '../../app/stores/contentStore'
import { onConnected } from '../../app/stores/deviceStore'
import { isGuideOld } from '../../content/guide/epgBundles'

// After an outage all have loaded it at once.
const CATALOGUE_SECONDS = 86_400 + jitter(3600)

export const isCatalogueOld = (): boolean =>
  contentStore.getState().dataLoadedTimestamp + CATALOGUE_SECONDS < serviceTimeSeconds()

export const isRefreshDue = (): boolean => isGuideOld() || isCatalogueOld()

const PAUSE_MS = { first: 10_000, longest: 600_000 }

let failures = 0
let failedAt = 0
let pauseMs = 0
let stopWaiting = () => {}

/** Hears of every load whether anything is missing from it. */
export function recordLoadResult(isComplete: boolean): void {
  stopWaiting()
  failures = isComplete ? 0 : failures + 1
  failedAt = Date.now()
  pauseMs = failures > 1 ? backoffDelay(failures - 2, PAUSE_MS) : 0
  if (isComplete) return
  stopWaiting = onConnected(() => {
    failures = 0
    pauseMs = 0
  })
}

/** Something was missing from the last load. It may be so for good: nobody is kept waiting for it again. */
export const wasLoadIncomplete = (): boolean => failures > 0

/** It is asked for once more at once, then ever more seldom, until the connection was lost and is back. */
export const isBackingOff = (): boolean => Math.abs(Date.now() - failedAt) < pauseMs
