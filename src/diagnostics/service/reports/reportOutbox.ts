// Reports that must not be lost. They lie on the device, each under a key of its own, until the service has them.
import { browserStorage } from '../../../host/stored/storage'
import { withTabLock } from '../../../host/stored/tabLock'

/** What is posted: the address behind that of the service, and a text. */
export type Report = readonly [address: string, body: string]

const KEY_PREFIX = 'untold/'
/** Where the service takes none at all, they don't fill the storage. */
const MAX_REPORTS = 200

/** What this page is to tell: what earlier ones have left, and what has failed. The rest is in somebody's hand. */
let waiting: Set<string> | undefined

function queuedKeys(): Set<string> {
  try {
    waiting ??= new Set(browserStorage.keys().filter(key => key.startsWith(KEY_PREFIX)))
  } catch {}
  return waiting ?? new Set()
}

export const newReportKey = (): string => `${Date.now()}-${Math.random()}`

/** Replaces what lies under the same key. False where the device refuses. */
export function saveReport(key: string, report: Report): boolean {
  queuedKeys()
  try {
    browserStorage.set(KEY_PREFIX + key, report.join('\n'))
    return true
  } catch {
    return false
  }
}

/** Whether it still lay there: a tab that opens takes over what it finds. */
export function removeReport(key: string): boolean {
  const isThere = browserStorage.get(KEY_PREFIX + key) !== undefined
  browserStorage.remove(KEY_PREFIX + key)
  return isThere
}

/** The service doesn't have it yet. */
export function queueReport(key: string): void {
  const keys = queuedKeys().add(KEY_PREFIX + key)
  for (const oldest of [...keys].slice(0, -MAX_REPORTS)) {
    keys.delete(oldest)
    browserStorage.remove(oldest)
  }
}

/** For when the service answers. `post` gives whether it has the report. Another tab may have found the same. */
export const sendNextReport = (post: (report: Report) => Promise<boolean>): Promise<void> =>
  withTabLock('untold', async () => {
    const keys = queuedKeys()
    for (const key of keys) {
      keys.delete(key)
      const [address, body] = browserStorage.get(key)?.split('\n') ?? []
      if (!address || !body) continue
      if (await post([address, body])) browserStorage.remove(key)
      else keys.add(key)
      return
    }
  })
