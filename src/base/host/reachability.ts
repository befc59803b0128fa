// The browser's connection state: whether there is a network, not whether the service responds.
import { createListeners } from './listeners'
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

export type Reachability = {
  /** Undefined: not determined yet. */
  isInternetReachable: boolean | undefined
  /** "none", "unknown", or the kind of network where the browser provides it: "wifi", "cellular", "ethernet"... */
  type: string
}

type Controls = {
  /** The connection state that a test simulates from the start. */
  initial?: boolean
  type?: string
  report(isInternetReachable: boolean | undefined): void
}

type Connection = EventTarget & { type?: string; effectiveType?: string }
const browser = () => pageGlobal('navigator') as (Navigator & { connection?: Connection }) | undefined

const controls = testSwitch<Controls>('reachability', {
  report(isInternetReachable) {
    reported = { isInternetReachable }
    notify(true)
  },
})
let reported = 'initial' in controls ? { isInternetReachable: controls.initial } : undefined
let latest: Reachability = { isInternetReachable: undefined, type: 'unknown' }
let lastNotified = reachability()
/** Whether the latest notification is about a change of the network, not only a refresh. */
let isChange = false
let speedClass: string | undefined

const listeners = createListeners<[Reachability]>(page => {
  for (const change of ['online', 'offline']) page.addEventListener(change, () => notify(true))
  browser()?.connection?.addEventListener?.('change', onConnectionEstimate)
})

/** Returns the same object until something changes, so that callers can compare it. */
export function reachability(): Reachability {
  const isInternetReachable = reported ? reported.isInternetReachable : browser()?.onLine
  const type = isInternetReachable === false ? 'none' : (controls.type ?? browser()?.connection?.type ?? 'unknown')
  if (isInternetReachable !== latest.isInternetReachable || type !== latest.type) latest = { isInternetReachable, type }
  return latest
}

export const onReachability = listeners.add

/** Calls the listener when the connection is back, or when the kind of network changes. */
export const onReachable = (listener: () => void): (() => void) =>
  onReachability(({ isInternetReachable }) => {
    if (isInternetReachable && isChange) listener()
  })

function notify(hasChanged: boolean): void {
  isChange = hasChanged
  lastNotified = reachability()
  listeners.emit(lastNotified)
}

/** Needed after the page was suspended, because it may have missed a change. */
export const refreshReachability = (): void => notify(reachability() !== lastNotified)

/** Ignores Chromium's repeated reports of the same network and speed class. */
function onConnectionEstimate(): void {
  const before = speedClass
  speedClass = browser()?.connection?.effectiveType
  if (reachability() !== lastNotified || speedClass !== before) refreshReachability()
}
