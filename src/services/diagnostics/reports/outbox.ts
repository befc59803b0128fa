// Stores important reports on the device until the service has received them, so that they don't get lost.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { browserStorage } from '../../../base/host/stored/storage'
import { withTabLock } from '../../../base/host/stored/tabLock'

/** The path at the reporting service, and the text to post. */
export type Report = readonly [address: string, body: string]

const KEY_PREFIX = 'untold/'
/** Limits the used storage if the service never accepts a report. */
const MAX_REPORTS = 200

/**
 * The keys of reports that this page must send: those that earlier pages have left, and those that have failed. All
 * other stored reports are still being written or sent.
 */
let pendingKeys: Set<string> | undefined

function queuedKeys(): Set<string> {
  try {
    pendingKeys ??= new Set(browserStorage.keys().filter(key => key.startsWith(KEY_PREFIX)))
  } catch {}
  return pendingKeys ?? new Set()
}

export const newReportKey = (): string => `${serviceTimeMs()}-${Math.random()}`

/** Replaces a stored report with the same key. Returns false if the device can't store it. */
export function saveReport(key: string, report: Report): boolean {
  // Looks for reports of earlier pages before this one is stored among them.
  queuedKeys()
  try {
    browserStorage.set(KEY_PREFIX + key, report.join('\n'))
    return true
  } catch {
    return false
  }
}

/** Returns whether the report was still stored: a tab that opens sends and removes all reports that it finds. */
export function removeReport(key: string): boolean {
  const isThere = browserStorage.get(KEY_PREFIX + key) !== undefined
  browserStorage.remove(KEY_PREFIX + key)
  return isThere
}

/** Marks a stored report to be sent again. */
export function queueReport(key: string): void {
  const keys = queuedKeys().add(KEY_PREFIX + key)
  for (const oldest of [...keys].slice(0, -MAX_REPORTS)) {
    keys.delete(oldest)
    browserStorage.remove(oldest)
  }
}

/**
 * Sends the oldest pending report. Must be called when the service is available. The lock prevents two tabs from
 * sending the same report.
 */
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
