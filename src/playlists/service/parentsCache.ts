// The titles that playlists point to. The catalogue often lacks their episodes or songs, and titles that have left it
// altogether: their details are fetched and kept for a while.
import { createSignInGuard } from '../../account/service/signIn/signInNumber'
import type { DetailsFetchResult } from '../../app/items/adapterTypes'
import { findContentAdapter, getContentAdapter } from '../../app/items/contentAdapters'
import { getTypeConfig } from '../../app/items/contentTypes'
import { deviceStore } from '../../app/stores/deviceStore'
import { isFinalResponse } from '../../content/fetchJson'
import type { ContentItem } from '../../schemas/contentItem'
import { isSingleType, kindForContentType, type SaveTarget } from './playlistModel'

const PARENT_CACHE_TTL_MS = 300_000
/** Hundreds of titles side by side would hold up whatever else the viewer asks for. */
const AT_ONCE = 6
/** Without an answer between them: the service is ill, and whoever comes next asks for the others. */
const MOST_FAILURES = 2

type Tables = {
  fetched: Map<string, { value: ContentItem; at: number }>
  misses: Map<string, number>
  inFlight: Map<string, Promise<void>>
  /** Those in flight that still wait for their turn, the next one first. */
  waiting: Map<string, (isAsked: boolean) => void>
  failures: number
  joined: Map<string, { from: object[]; parent: ContentItem }>
}

const empty = (): Tables => ({
  fetched: new Map(),
  misses: new Map(),
  inFlight: new Map(),
  waiting: new Map(),
  failures: 0,
  joined: new Map(),
})

let held = { isCurrent: createSignInGuard(), tables: empty() }

/** One account's titles are no business of the next one, and one that signs in again may see others. */
function tables(): Tables {
  if (!held.isCurrent()) held = { isCurrent: createSignInGuard(), tables: empty() }
  return held.tables
}

const keyOf = (type: string, id: string) => `${type}:${id}`
const isFresh = (at: number | undefined) => at !== undefined && Date.now() - at < PARENT_CACHE_TTL_MS

export const getCachedPlaylistParent = (type: string, id: string): ContentItem | undefined =>
  tables().fetched.get(keyOf(type, id))?.value

/** The title has left the catalogue for good. */
export const isPlaylistParentNotFound = (type: string, id: string): boolean =>
  isFresh(tables().misses.get(keyOf(type, id)))

/** The title as far as it is known. The same record for as long as its sources are the same. */
export function getPlaylistParent({ type, id }: SaveTarget): ContentItem | undefined {
  const listed = findContentAdapter(type)?.getFlatList().get(id)
  const cached = findContentAdapter(type) && getCachedPlaylistParent(type, id)
  if (!listed || !cached) return cached ?? listed
  const { joined } = tables()
  const key = keyOf(type, id)
  const known = joined.get(key)
  if (known?.from[0] === listed && known.from[1] === cached) return known.parent
  // What was bought or locked since the details were fetched, only the catalogue knows.
  const parent = getContentAdapter(type).prepareItem(cached)
  joined.set(key, { from: [listed, cached], parent })
  return parent
}

/** The list of a title that holds its units. Nothing for a film, and for what no playlist takes. */
export const unitsKeyOf = (type: string) => (kindForContentType(type) ? getTypeConfig(type).unitsKey : undefined)

/** Also when nothing of them may be shown. */
export function hasChildren(type: string, parent: ContentItem): boolean {
  const field = unitsKeyOf(type)
  if (!field) return true
  if (field === 'seasons') return parent.seasons?.some(({ episodes }) => episodes?.length) ?? false
  return Boolean((parent[field] as unknown[] | undefined)?.length)
}

function needsEnrichment({ type, id }: SaveTarget, needStreams: boolean): boolean {
  const adapter = findContentAdapter(type)
  if (!adapter) return false
  const listed = adapter.getFlatList().get(id)
  return !listed || needStreams || (!isSingleType(type) && !hasChildren(type, listed))
}

type Needs = {
  needStreams?: boolean
  /** What has been asked for once is good enough, however long ago. */
  mayBeOld?: boolean
}

/**
 * Completes when every title that was missing has been asked for, or the service is ill. What was wished for last comes
 * first. Never rejects.
 */
export async function ensurePlaylistParents(
  entries: readonly SaveTarget[],
  { needStreams = false, mayBeOld = false }: Needs = {},
) {
  const all = tables()
  const { fetched, misses, inFlight } = all
  if (inFlight.size === 0) all.failures = 0
  const isKnown = (key: string) => {
    const at = fetched.get(key)?.at
    return mayBeOld ? Boolean(at ?? misses.get(key)) : isFresh(at)
  }
  const missing = new Map(
    entries
      .filter(entry => needsEnrichment(entry, needStreams) && !isKnown(keyOf(entry.type, entry.id)))
      .map(entry => [keyOf(entry.type, entry.id), entry]),
  )
  const loading = [...missing].map(([key, entry]) => inFlight.get(key) ?? load(all, key, entry))
  const isLater = ([key]: [string, unknown]) => Number(!missing.has(key))
  all.waiting = new Map([...all.waiting].sort((one, other) => isLater(one) - isLater(other)))
  // The viewer waits for a playlist that is opened or pressed: on a line that is silent, turns would take minutes.
  giveTurns(all, key => needStreams && missing.has(key))
  await Promise.all(loading)
}

function giveTurns({ inFlight, waiting }: Tables, isUrgent: (key: string) => boolean = () => false): void {
  for (const [key, begin] of waiting) {
    if (inFlight.size - waiting.size >= AT_ONCE && !isUrgent(key)) return
    waiting.delete(key)
    begin(true)
  }
}

function sendAway({ waiting }: Tables): void {
  for (const [key, begin] of waiting) {
    waiting.delete(key)
    begin(false)
  }
}

/** After a sign-out the given tables are nobody's any more, and what still waits there is asked for no more. */
function load(all: Tables, key: string, { type, id }: SaveTarget): Promise<void> {
  const { fetched, misses, inFlight } = all
  const keep = (answer: DetailsFetchResult | undefined) => {
    inFlight.delete(key)
    if (answer) all.failures = isFinalResponse(answer) ? 0 : all.failures + 1
    if (all.failures >= MOST_FAILURES) sendAway(all)
    else giveTurns(all)
    misses.delete(key)
    // Without a connection it is what the downloads know: the next one with a connection asks again.
    const at = deviceStore.getState().isConnectedToNetwork ? Date.now() : 0
    if (answer?.kind === 'ok') fetched.set(key, { value: answer.item, at })
    if (answer?.kind !== 'miss') return
    misses.set(key, Date.now())
    fetched.delete(key)
  }
  const loading = new Promise<boolean>(begin => all.waiting.set(key, begin))
    .then(isAsked => (isAsked && all === tables() ? getContentAdapter(type).fetchDetailsClassified(id) : undefined))
    .then(keep, () => keep(undefined))
  inFlight.set(key, loading)
  return loading
}
