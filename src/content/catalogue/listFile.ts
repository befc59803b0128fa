import { backoffDelay } from '../../app/clocks/jitter'
import { CACHE_MAX_AGE_MS, cacheBustTime } from '../../app/clocks/serviceClock'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../app/constants'
import { withTimeout } from '../../app/requests/withTimeout'
import { contentStore } from '../../app/stores/contentStore'
import { dedupeRequests } from '../dedupeRequests'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified, isFinalResponse } from '../fetchJson'

const shared = dedupeRequests<unknown>()

const PAUSE_MS = 250

/** `catalogue`: when that was loaded. A newer one may come with other lists. */
type Known = { json: unknown; at: number; catalogue: number }

// What the newest lists have said. Pages ask for theirs at each return.
const latest = new Map<string, Known>()
const REMEMBERED_LISTS = 50

const catalogueTime = () => contentStore.getState().dataLoadedTimestamp
const isFresh = ({ at, catalogue }: Known) =>
  Math.abs(Date.now() - at) < CACHE_MAX_AGE_MS && catalogue === catalogueTime()

/**
 * Lists change while the application runs, so the service is asked again after some minutes. Rejects when a file can't be
 * had, and was never read.
 */
export async function fetchListFile(...segments: string[]): Promise<unknown> {
  const address = deploymentFile(...segments)
  const known = latest.get(address)
  if (known && isFresh(known)) return known.json
  const request = shared(address, () => load(address))
  // A page that opens has nothing else to show meanwhile.
  return known ? ((await withTimeout(request, OFFLINE_FALLBACK_MS)) ?? latest.get(address)?.json) : request
}

async function load(address: string): Promise<unknown> {
  const begin = Date.now()
  let isThere = await ask(address)
  // What is known shows meanwhile: only for what would be missing it is worth another try.
  if (!isThere && !latest.has(address)) {
    await new Promise(resolve => setTimeout(resolve, PAUSE_MS))
    isThere = await ask(address)
    if (!isThere) {
      awaitLists(address)
      throw new Error('The list could not be had')
    }
  }
  if (isThere && Date.now() - begin > REQUEST_TIMEOUT_MS) tellLate()
  return latest.get(address)?.json
}

/** False: nobody knows what it says now. Many lists don't exist, which is an answer too. */
async function ask(address: string): Promise<boolean> {
  const catalogue = catalogueTime()
  const file = await fetchJsonClassified(`${address}?t=${cacheBustTime()}`, { retries: 0 })
  if (file.kind === 'error') return isFinalResponse(file)
  latest.delete(address)
  if (file.kind === 'ok') latest.set(address, { json: file.json, at: Date.now(), catalogue })
  const [oldest = ''] = latest.keys()
  if (latest.size > REMEMBERED_LISTS) latest.delete(oldest)
  return true
}

// Lists that come late

const listeners = new Set<() => void>()

/** Hears when there are lists that were missing: pages have gone on without them. */
export function onListsLoadedLate(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

const tellLate = () => {
  for (const listener of [...listeners]) listener()
}

const FIRST_WAIT_MS = 1000
const missing = new Set<string>()
let failures = 0
let isWaiting = false

/** While the service is ill, one list is asked for instead of all, by turns: one may be broken for good. */
function awaitLists(address: string): void {
  missing.add(address)
  if (isWaiting) return
  isWaiting = true
  setTimeout(askForNext, backoffDelay(failures, { first: FIRST_WAIT_MS }))
}

async function askForNext(): Promise<void> {
  const [next = ''] = missing
  const isThere = await ask(next)
  isWaiting = false
  missing.delete(next)
  failures = isThere ? 0 : failures + 1
  if (!isThere) return awaitLists(next)
  missing.clear()
  tellLate()
}
