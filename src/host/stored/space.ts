import { pageGlobal } from '../page'

const browserStorage = () => (pageGlobal('navigator') as { storage?: Partial<StorageManager> } | undefined)?.storage

let isAsked = false

/** Asks that nothing be cleared when the device runs out of space. To be called in a press: some browsers ask the viewer. */
export function keepStorage(): void {
  if (isAsked) return
  isAsked = true
  browserStorage()
    ?.persist?.()
    .catch(() => {})
}

/** What the browser has stored for the application and what it would still take, in bytes. Nothing when it won't tell. */
export async function storageSpace(): Promise<{ used: number; free: number } | undefined> {
  const { usage, quota } =
    (await browserStorage()
      ?.estimate?.()
      .catch(() => undefined)) ?? {}
  return usage === undefined || quota === undefined ? undefined : { used: usage, free: Math.max(0, quota - usage) }
}
