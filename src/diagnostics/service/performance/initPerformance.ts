// The start of the performance tiers. Their code is fetched only where they are on.
import { debugSwitches } from '../../../app/deployment/debugSwitches'
import { appStore } from '../../../app/stores/appStore'
import { performanceSession } from './currentTier'

/** The first screen is to have the line for itself. */
const WATCH_AFTER_MS = 3000

let hasStarted = false

/** Chooses the tier of this device. The first screen waits for it. */
export async function initPerformance(): Promise<void> {
  const isWanted = appStore.getState().application.settings?.performance?.enabled === true
  if (hasStarted || !(isWanted || debugSwitches().performance)) return
  hasStarted = true
  try {
    const { chooseTier } = await import('./chooseTier')
    await chooseTier()
  } catch {
    // A device without a tier runs in the highest.
  }
  if (performanceSession.record) setTimeout(watch, WATCH_AFTER_MS)
}

const watch = () => void import('./watch/distress').then(({ watchForDistress }) => watchForDistress()).catch(() => {})
