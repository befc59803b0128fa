import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { backoffDelay } from '../../../base/app/clocks/jitter'
import { CACHE_MAX_AGE_MS, cacheBustTime } from '../../../base/app/clocks/serviceClock'
import { OFFLINE_FALLBACK_MS } from '../../../base/app/constants'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { fetchJsonClassified, isFinalResponse } from '../fetchJson'
import { createRequestDeduper } from '../requestDeduper'

const dedupe = createRequestDeduper<unknown>()

const RETRY_DELAY_MS = 250

/** `catalogue`: the `dataLoadedTimestamp` when the list was requested. */
type CachedList = { json: unknown; at: number; catalogue: number }

const cache = new Map<string, CachedList>()
const MAX_CACHED_LISTS = 50

const catalogueTime = () => contentStore.getState().dataLoadedTimestamp
const isFresh = ({ at, catalogue }: CachedList) =>
  elapsedTimeMs() - at < CACHE_MAX_AGE_MS && catalogue === catalogueTime()

/** May return a cached list, or undefined if the storage lacks or refuses the file. */
export async function fetchListFile(...segments: string[]): Promise<unknown> {
  const address = deploymentFileUrl(...segments)
  const cached = cache.get(address)
  if (cached && isFresh(cached)) return cached.json
  const request = dedupe(address, () => load(address))
  // An outdated copy is returned if the request takes long.
  return cached ? ((await withTimeout(request, OFFLINE_FALLBACK_MS)) ?? cache.get(address)?.json) : request
}

async function load(address: string): Promise<unknown> {
  const startedAt = elapsedTimeMs()
  let isKnown = await refreshCache(address)
  // Without a cached copy, the request is retried after a short delay.
  if (!isKnown && !cache.has(address)) {
    await new Promise(resolve => setTimeout(resolve, RETRY_DELAY_MS))
    isKnown = await refreshCache(address)
    if (!isKnown) {
      scheduleRetry(address)
      throw new Error('The list could not be loaded')
    }
  }
  if (isKnown && elapsedTimeMs() - startedAt > OFFLINE_FALLBACK_MS) notifyLoadedLate()
  return cache.get(address)?.json
}

/** Loads a list into the cache, and returns false if a retry may succeed. A missing file counts as loaded. */
async function refreshCache(address: string): Promise<boolean> {
  const catalogue = catalogueTime()
  const file = await fetchJsonClassified(`${address}?t=${cacheBustTime()}`, { retries: 0 })
  if (file.kind === 'error') return isFinalResponse(file)
  cache.delete(address)
  if (file.kind === 'ok') cache.set(address, { json: file.json, at: elapsedTimeMs(), catalogue })
  const [oldest = ''] = cache.keys()
  if (cache.size > MAX_CACHED_LISTS) cache.delete(oldest)
  return true
}

const listeners = new Set<() => void>()

/** `listener` is called when a page may have been shown without lists that are available now. */
export function onListsLoadedLate(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

const notifyLoadedLate = () => {
  for (const listener of [...listeners]) listener()
}

const FIRST_RETRY_DELAY_MS = 1000
const failedLists = new Set<string>()
let failures = 0
let isRetryScheduled = false

/** Retries one failed list at a time. */
function scheduleRetry(address: string): void {
  failedLists.add(address)
  if (isRetryScheduled) return
  isRetryScheduled = true
  setTimeout(retryNext, backoffDelay(failures, { first: FIRST_RETRY_DELAY_MS }))
}

async function retryNext(): Promise<void> {
  const [next = ''] = failedLists
  const isKnown = await refreshCache(next)
  isRetryScheduled = false
  failedLists.delete(next)
  failures = isKnown ? 0 : failures + 1
  if (!isKnown) return scheduleRetry(next)
  failedLists.clear()
  notifyLoadedLate()
}
