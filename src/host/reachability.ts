// What the browser says about the connection. It only knows whether there is a network, not whether the service answers.
import { createListeners } from './listeners'
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

export type Reachability = {
  /** Undefined: not determined yet. */
  isInternetReachable: boolean | undefined
  /** "none", "unknown", or the kind of network where the browser tells it: "wifi", "cellular", "ethernet"... */
  type: string
}

type Controls = {
  /** How the page starts, whatever the browser says. */
  initial?: boolean
  type?: string
  report(isInternetReachable: boolean | undefined): void
}

type Connection = EventTarget & { type?: string; effectiveType?: string }
const browser = () => pageGlobal('navigator') as (Navigator & { connection?: Connection }) | undefined

const controls = testSwitch<Controls>('reachability', {
  report(isInternetReachable) {
    reported = { isInternetReachable }
    tell(true)
  },
})
let reported = 'initial' in controls ? { isInternetReachable: controls.initial } : undefined
let latest: Reachability = { isInternetReachable: undefined, type: 'unknown' }
let told = reachability()
/** Whether something has happened to the line, or is only looked at again. */
let isNews = false
let speed: string | undefined

const listeners = createListeners<[Reachability]>(page => {
  for (const change of ['online', 'offline']) page.addEventListener(change, () => tell(true))
  browser()?.connection?.addEventListener?.('change', noteConnection)
})

/** The same record as long as nothing has changed. */
export function reachability(): Reachability {
  const isInternetReachable = reported ? reported.isInternetReachable : browser()?.onLine
  const type = isInternetReachable === false ? 'none' : (controls.type ?? browser()?.connection?.type ?? 'unknown')
  if (isInternetReachable !== latest.isInternetReachable || type !== latest.type) latest = { isInternetReachable, type }
  return latest
}

export const onReachability = listeners.add

/** Hears only that the line came back: what has failed without one is tried again. */
export const onReachable = (listener: () => void): (() => void) =>
  onReachability(({ isInternetReachable }) => {
    if (isInternetReachable && isNews) listener()
  })

function tell(isNew: boolean): void {
  isNews = isNew
  told = reachability()
  listeners.emit(told)
}

/** Looks again and tells the listeners: a page that slept may have missed a change. */
export const refreshReachability = (): void => tell(reachability() !== told)

/** The browser tells of each new estimate of the line, every few seconds. Only another network or class of speed counts. */
function noteConnection(): void {
  const before = speed
  speed = browser()?.connection?.effectiveType
  if (reachability() !== told || speed !== before) refreshReachability()
}
