// The changes that no write has confirmed yet. They lie in the browser's storage, which is written in the caller's
// turn (a page that closes has no other) and read anew each time (another tab may share it).
import { serviceLabel } from '../../../app/serviceLabel'
import { isPlainObject, type PlainObject, recordsOf } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'
import { type Change, intentKey, isOfThisService, replaces, type Waiting } from './changes'
import { read, type Shelf, write } from './shelf'

const membersOf = (value: unknown) => Object.entries(isPlainObject(value) ? value : {})

function groupBy<T>(changes: Waiting[], nameOf: (change: Waiting) => string, pack: (group: Waiting[]) => T) {
  const names = [...new Set(changes.map(nameOf))]
  return Object.fromEntries(names.map(name => [name, pack(changes.filter(change => nameOf(change) === name))]))
}
const byProfile = <T>(changes: Waiting[], pack: (group: Waiting[]) => T) =>
  groupBy(changes, ({ profileId }) => profileId ?? '', pack)

// { profile id: { intent key: intent } }
const INTENTS: Shelf = {
  key: 'pendingProfileIntents',
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, intents]) =>
      membersOf(intents).flatMap(([, intent]) => (isPlainObject(intent) ? { ...intent, profileId } : [])),
    ),
  pack: changes =>
    byProfile(changes, intents => {
      const packed: PlainObject = {}
      for (const intent of intents) {
        const key = intentKey(intent) ?? `${intent.kind}:${intent.at}`
        // Two accounts may have a profile of the same id.
        packed[key in packed ? `${key}:${intent.at}` : key] = intent
      }
      return packed
    }),
}

// { profile id: { content type: [call] } }
const WATCHINGS: Shelf = {
  key: 'pendingWatchings',
  unpack: stored =>
    membersOf(stored).flatMap(([profileId, types]) =>
      membersOf(types)
        .flatMap(([, calls]) => recordsOf(calls))
        .flatMap(call => (isPlainObject(call.data) ? { ...call, kind: 'progress', profileId } : [])),
    ),
  pack: changes =>
    byProfile(changes, calls =>
      groupBy(
        calls,
        call => (call.kind === 'progress' ? call.data._contentType : ''),
        group => group,
      ),
    ),
}

const OTHERS: Shelf = { key: 'pendingProfileChanges', unpack: recordsOf, pack: changes => changes }

const SHELVES = [INTENTS, WATCHINGS, OTHERS]

const shelfOf = ({ kind }: Change) =>
  kind === 'favorite' || kind === 'watchlist' || kind === 'playlist'
    ? INTENTS
    : kind === 'progress'
      ? WATCHINGS
      : OTHERS

/** Oldest first. */
export const allWaitingChanges = (): Waiting[] =>
  SHELVES.flatMap(read)
    .filter(isOfThisService)
    .sort((one, other) => one.at - other.at)

export const waitingChanges = ({ owner, profileId }: DocumentRef) =>
  allWaitingChanges().filter(change => change.owner === owner && change.profileId === profileId)

let latest = 0

export function saveChange(ref: DocumentRef, change: Change): Waiting {
  // Later than all others, also after the clock was set back.
  latest = Math.max(Date.now(), latest + 1, (allWaitingChanges().at(-1)?.at ?? 0) + 1)
  const waiting = { ...change, ...ref, service: serviceLabel(), at: latest }
  const shelf = shelfOf(change)
  write(shelf, [...read(shelf).filter(earlier => !(isOfThisService(earlier) && replaces(waiting, earlier))), waiting])
  return waiting
}

export function removeChanges(isGone: (change: Waiting) => boolean): void {
  for (const shelf of SHELVES) {
    const changes = read(shelf)
    const kept = changes.filter(change => !(isOfThisService(change) && isGone(change)))
    if (kept.length < changes.length) write(shelf, kept)
  }
}

/** Older clients stored changes without an owner: they belong to the account that has their profile. */
export function adoptChanges(owner: string, profileIds: (string | undefined)[]): void {
  const isOrphan = (change: Waiting) => !change.owner && profileIds.includes(change.profileId)
  let order = 0
  for (const shelf of [INTENTS, WATCHINGS]) {
    const changes = read(shelf)
    const adopted = changes.map(change => (isOrphan(change) ? { ...change, owner, at: ++order } : change))
    if (changes.some(isOrphan)) write(shelf, adopted)
  }
}
