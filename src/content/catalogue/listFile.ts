import { serviceNow } from '../../app/clocks/serviceClock'
import { SILENCE_LIMIT_MS } from '../../app/constants'
import { inTime } from '../../app/requests/inTime'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified, isFinal } from '../fetchJson'
import { sharedRequests } from '../sharedRequests'

const shared = sharedRequests<unknown>()

const PAUSE_MS = 250

// What the newest lists have said, for the gaps of the line. Pages ask for theirs anew at each return.
const latest = new Map<string, unknown>()
const REMEMBERED_LISTS = 50

/**
 * Lists change while the application runs, so the service is asked each time. Nothing when a file can't be had, and was
 * never read.
 */
export async function fetchListFile(...segments: string[]): Promise<unknown> {
  const address = deploymentFile(...segments)
  const ask = () => fetchJsonClassified(`${address}?t=${serviceNow()}`, { retries: 0 })
  const request = shared(address, async () => {
    let file = await ask()
    // Many lists don't exist: only a failure is worth another try.
    if (!isFinal(file)) {
      await new Promise(resolve => setTimeout(resolve, PAUSE_MS))
      file = await ask()
    }
    if (file.kind === 'error') return latest.get(address)
    latest.delete(address)
    if (file.kind === 'miss') return undefined
    latest.set(address, file.json)
    const [oldest = ''] = latest.keys()
    if (latest.size > REMEMBERED_LISTS) latest.delete(oldest)
    return file.json
  })
  // A page that opens has nothing else to show meanwhile.
  return latest.has(address) ? ((await inTime(request, SILENCE_LIMIT_MS)) ?? latest.get(address)) : request
}
