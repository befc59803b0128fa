// Keeps the screen from turning off.
import { appState, onAppState } from '../appState'
import { pageGlobal } from '../page'
import { testSwitch } from '../testSwitch'

/** Whether the screen has to stay on. */
const requested = testSwitch('keepAwake', { on: false })

let lock: WakeLockSentinel | undefined
let lastUpdate = Promise.resolve()
let isWatchingAppState = false

export function keepAwake(on: boolean): void {
  requested.on = on
  // The browser drops the lock when the page is hidden, so it has to be requested again when the page returns.
  if (!isWatchingAppState) onAppState(scheduleUpdate)
  isWatchingAppState = true
  scheduleUpdate()
}

// Updates run one after the other, so that quick changes don't leave a lock behind.
function scheduleUpdate(): void {
  lastUpdate = lastUpdate.then(updateLock).catch(() => {})
}

async function updateLock(): Promise<void> {
  if (!requested.on) {
    await lock?.release()
    lock = undefined
  } else if ((!lock || lock.released) && appState() === 'active') {
    lock = await (pageGlobal('navigator') as Navigator | undefined)?.wakeLock?.request('screen')
  }
}
