// Tells the watchdog about busy phases in which slowness says nothing about the device, such as playback.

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
