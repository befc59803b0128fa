import { pageGlobal } from '../page'

const browserStorage = () => (pageGlobal('navigator') as { storage?: Partial<StorageManager> } | undefined)?.storage

/** The properties in which libraries and browsers store the original error. */
const WRAPPERS = ['cause', 'errors', 'data', 'detail', 'error', 'target'] as const

/** Whether an error, or one that it wraps, means that no space is left. */
export function isOutOfSpace(error: unknown, depth = 6): boolean {
  if (typeof error !== 'object' || error === null || depth === 0) return false
  if ((error as Error).name === 'QuotaExceededError') return true
  const inner = Array.isArray(error) ? error : WRAPPERS.map(name => (error as Record<string, unknown>)[name])
  return inner.some(one => isOutOfSpace(one, depth - 1))
}

let isRequested = false

/** To be called in response to a press, because Firefox asks the viewer for permission. */
export function requestPersistentStorage(): void {
  if (isRequested) return
  isRequested = true
  browserStorage()
    ?.persist?.()
    .catch(() => {})
}

/** In bytes; undefined if the browser doesn't provide it. */
export async function storageSpace(): Promise<{ used: number; free: number } | undefined> {
  const { usage, quota } =
    (await browserStorage()
      ?.estimate?.()
      .catch(() => undefined)) ?? {}
  return usage === undefined || quota === undefined ? undefined : { used: usage, free: Math.max(0, quota - usage) }
}
