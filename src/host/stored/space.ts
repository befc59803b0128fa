import { pageGlobal } from '../page'

const browserStorage = () => (pageGlobal('navigator') as { storage?: Partial<StorageManager> } | undefined)?.storage

/** Where libraries and browsers put the error that was behind theirs. */
const WRAPPERS = ['cause', 'errors', 'data', 'detail', 'error', 'target'] as const

/** Whether the device had no room left, however deep the browser's own error is wrapped. */
export function isOutOfSpace(error: unknown, depth = 6): boolean {
  if (typeof error !== 'object' || error === null || depth === 0) return false
  if ((error as Error).name === 'QuotaExceededError') return true
  const inner = Array.isArray(error) ? error : WRAPPERS.map(name => (error as Record<string, unknown>)[name])
  return inner.some(one => isOutOfSpace(one, depth - 1))
}

let isAsked = false

/** Asks that nothing be cleared when the device runs out of space. To be called in a press: some browsers ask the viewer. */
export function requestPersistentStorage(): void {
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
