import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { appStore } from '../../../base/app/stores/appStore'
import { performanceSession } from './currentTier'

/** Delay before the watchdog's code is loaded. */
const WATCH_AFTER_MS = 3000

let hasStarted = false

/** The first page waits for this function. */
export async function initPerformance(): Promise<void> {
  const isWanted = appStore.getState().application.settings?.performance?.enabled === true
  if (hasStarted || !(isWanted || debugSwitches().performance)) return
  hasStarted = true
  try {
    const { chooseTier } = await import('./chooseTier')
    await chooseTier()
  } catch {
    // Without a chosen tier, the device uses the highest one.
  }
  if (performanceSession.record) setTimeout(watch, WATCH_AFTER_MS)
}

const watch = () => void import('./watch/distress').then(({ watchForDistress }) => watchForDistress()).catch(() => {})
