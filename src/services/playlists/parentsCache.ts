// Loads and caches the details of the titles that playlists contain.

import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import type { DetailsFetchResult } from '../../base/app/items/adapterTypes'
import { findContentAdapter, getContentAdapter } from '../../base/app/items/contentAdapters'
import { getTypeConfig } from '../../base/app/items/contentTypes'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { createSignInGuard } from '../account/signIn/signInGuard'
import { isFinalResponse } from '../content/fetchJson'
import { isSingleUnitType, kindForContentType, type SaveTarget } from './model'

const PARENT_CACHE_TTL_MS = 300_000
/**
 * Further requests are queued, unless they are urgent: hundreds at the same time would delay everything else that the
 * viewer opens.
 */
const MAX_REQUESTS = 6
/** After so many failures in a row, the queued requests are dropped. */
const MAX_FAILURES = 2

type ParentsCache = {
  fetched: Map<string, { value: ContentItem; at: number }>
  misses: Map<string, number>
  inFlight: Map<string, Promise<void>>
  /**
   * The requests in `inFlight` that haven't started, the next one first. The function starts the request, or drops it
   * if called with false.
   */
  queued: Map<string, (isStarted: boolean) => void>
  failures: number
  merged: Map<string, { from: object[]; parent: ContentItem }>
}

const emptyCache = (): ParentsCache => ({
  fetched: new Map(),
  misses: new Map(),
  inFlight: new Map(),
  queued: new Map(),
  failures: 0,
  merged: new Map(),
})

let session = { isCurrent: createSignInGuard(), cache: emptyCache() }

/** Returns the cache of the current sign-in, because another account may see other titles. */
function currentCache(): ParentsCache {
  if (!session.isCurrent()) session = { isCurrent: createSignInGuard(), cache: emptyCache() }
  return session.cache
}

const keyOf = (type: string, id: string) => `${type}:${id}`
const isFresh = (at: number | undefined) => at !== undefined && elapsedTimeMs() - at < PARENT_CACHE_TTL_MS

export const getCachedPlaylistParent = (type: string, id: string): ContentItem | undefined =>
  currentCache().fetched.get(keyOf(type, id))?.value

/** Whether the title's details were recently reported as missing. */
export const isPlaylistParentNotFound = (type: string, id: string): boolean =>
  isFresh(currentCache().misses.get(keyOf(type, id)))

/** Returns the title with its known details. */
export function getPlaylistParent({ type, id }: SaveTarget): ContentItem | undefined {
  const listed = findContentAdapter(type)?.getFlatList().get(id)
  const cached = findContentAdapter(type) && getCachedPlaylistParent(type, id)
  if (!listed || !cached) return cached ?? listed
  const { merged } = currentCache()
  const key = keyOf(type, id)
  const previous = merged.get(key)
  if (previous?.from[0] === listed && previous.from[1] === cached) return previous.parent
  // `prepareItem` adds the catalogue's current locks and prices.
  const parent = getContentAdapter(type).prepareItem(cached)
  merged.set(key, { from: [listed, cached], parent })
  return parent
}

/**
 * The key of a title's list of units or seasons. Undefined for films, shorts, and types that playlists can't contain.
 */
export const unitsKeyOf = (type: string) => (kindForContentType(type) ? getTypeConfig(type).unitsKey : undefined)

/** Whether the title's record contains its units. True for types without units. */
export function areUnitsLoaded(type: string, parent: ContentItem): boolean {
  const field = unitsKeyOf(type)
  if (!field) return true
  if (field === 'seasons') return parent.seasons?.some(({ episodes }) => episodes?.length) ?? false
  return Boolean((parent[field] as unknown[] | undefined)?.length)
}

function needsEnrichment({ type, id }: SaveTarget, needStreams: boolean): boolean {
  const adapter = findContentAdapter(type)
  if (!adapter) return false
  const listed = adapter.getFlatList().get(id)
  return !listed || needStreams || (!isSingleUnitType(type) && !areUnitsLoaded(type, listed))
}

type Needs = {
  needStreams?: boolean
  /** Whether details may be used however long ago they were fetched. */
  allowsStale?: boolean
}

/** Fetches missing details, starting with the titles of the latest call. */
export async function ensurePlaylistParents(
  entries: readonly SaveTarget[],
  { needStreams = false, allowsStale = false }: Needs = {},
) {
  const cache = currentCache()
  const { fetched, misses, inFlight } = cache
  if (inFlight.size === 0) cache.failures = 0
  const isKnown = (key: string) => {
    const at = fetched.get(key)?.at
    return allowsStale ? Boolean(at ?? misses.get(key)) : isFresh(at)
  }
  const missing = new Map(
    entries
      .filter(entry => needsEnrichment(entry, needStreams) && !isKnown(keyOf(entry.type, entry.id)))
      .map(entry => [keyOf(entry.type, entry.id), entry]),
  )
  const loading = [...missing].map(([key, entry]) => inFlight.get(key) ?? load(cache, key, entry))
  const isLater = ([key]: [string, unknown]) => Number(!missing.has(key))
  cache.queued = new Map([...cache.queued].sort((one, other) => isLater(one) - isLater(other)))
  // With `needStreams`, the viewer waits for these titles, so they skip the queue.
  startQueued(cache, key => needStreams && missing.has(key))
  await Promise.all(loading)
}

function startQueued({ inFlight, queued }: ParentsCache, isUrgent: (key: string) => boolean = () => false): void {
  for (const [key, startOrDrop] of queued) {
    if (inFlight.size - queued.size >= MAX_REQUESTS && !isUrgent(key)) return
    queued.delete(key)
    startOrDrop(true)
  }
}

function dropQueued({ queued }: ParentsCache): void {
  for (const [key, startOrDrop] of queued) {
    queued.delete(key)
    startOrDrop(false)
  }
}

/** After a sign-out, `cache` is no longer the current one, and its queued requests aren't sent. */
function load(cache: ParentsCache, key: string, { type, id }: SaveTarget): Promise<void> {
  const { fetched, misses, inFlight } = cache
  const store = (result: DetailsFetchResult | undefined) => {
    inFlight.delete(key)
    if (result) cache.failures = isFinalResponse(result) ? 0 : cache.failures + 1
    if (cache.failures >= MAX_FAILURES) dropQueued(cache)
    else startQueued(cache)
    misses.delete(key)
    // Without a connection the details come from the downloads. They count as outdated, and are fetched again with a
    // connection.
    const at = deviceStore.getState().isConnectedToNetwork ? elapsedTimeMs() : 0
    if (result?.kind === 'ok') fetched.set(key, { value: result.item, at })
    if (result?.kind !== 'miss') return
    misses.set(key, elapsedTimeMs())
    fetched.delete(key)
  }
  const loading = new Promise<boolean>(startOrDrop => cache.queued.set(key, startOrDrop))
    .then(isStarted =>
      isStarted && cache === currentCache() ? getContentAdapter(type).fetchDetailsClassified(id) : undefined,
    )
    .then(store, () => store(undefined))
  inFlight.set(key, loading)
  return loading
}
