// Keeps the screen from going dark.
import { appState, onAppState } from '../appState'
import { pageGlobal } from '../page'
import { testSwitch } from '../testSwitch'

/** What is asked for; a test reads it. */
const asked = testSwitch('keepAwake', { on: false })

let lock: WakeLockSentinel | undefined
let lastStep = Promise.resolve()
let watching = false

export function keepAwake(on: boolean): void {
  asked.on = on
  // The browser drops the lock whenever the page is hidden.
  if (!watching) onAppState(followSoon)
  watching = true
  followSoon()
}

// One step after the other, so that quick changes never leave a lock behind.
function followSoon(): void {
  lastStep = lastStep.then(follow).catch(() => {})
}

async function follow(): Promise<void> {
  if (!asked.on) {
    await lock?.release()
    lock = undefined
  } else if ((!lock || lock.released) && appState() === 'active') {
    lock = await (pageGlobal('navigator') as Navigator | undefined)?.wakeLock?.request('screen')
  }
}
