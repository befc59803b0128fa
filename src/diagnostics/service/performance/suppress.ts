// Busy phases that say nothing about the device: a player that starts, a page that opens. The watchdog is told of those
// that began before it.

type Watchdog = { suppress(reason: string): void; unsuppress(reason: string): void }

const reasons = new Set<string>()
let watchdog: Watchdog | undefined

export function perfSuppress(reason: string): void {
  reasons.add(reason)
  watchdog?.suppress(reason)
}

export function perfUnsuppress(reason: string): void {
  reasons.delete(reason)
  watchdog?.unsuppress(reason)
}

export function setWatchdog(next: Watchdog): void {
  watchdog = next
  for (const reason of reasons) next.suppress(reason)
}
