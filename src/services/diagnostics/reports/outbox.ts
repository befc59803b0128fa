// Stores watch reports on the device, to send them later.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { browserStorage } from '../../../base/host/stored/storage'
import { withTabLock } from '../../../base/host/stored/tabLock'

/** The path at the reporting service, and the text to post. */
export type Report = readonly [address: string, body: string]

const KEY_PREFIX = 'untold/'
/** Limits the used storage while the service accepts no reports. */
const MAX_REPORTS = 200

/** The keys of reports to send: those stored at the first call of `queuedKeys`, and failed ones. */
let pendingKeys: Set<string> | undefined

function queuedKeys(): Set<string> {
  try {
    pendingKeys ??= new Set(browserStorage.keys().filter(key => key.startsWith(KEY_PREFIX)))
  } catch {}
  return pendingKeys ?? new Set()
}

export const newReportKey = (): string => `${serviceTimeMs()}-${Math.random()}`

/** Returns false if the device can't store the report. */
export function saveReport(key: string, report: Report): boolean {
  // Must come before this report is stored, as the first call of `queuedKeys` queues the stored reports.
  queuedKeys()
  try {
    browserStorage.set(KEY_PREFIX + key, report.join('\n'))
    return true
  } catch {
    return false
  }
}

/** Returns whether the report was still stored: another tab may have sent it. */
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

/** Other tabs can send the same stored reports, hence the lock. */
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
