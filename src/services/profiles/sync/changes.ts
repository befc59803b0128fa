// The types of changes to a viewer's documents. Where possible, a change describes the state that it leads to, so that
// it can be applied again after a lost response.
import type { CatalogItemRef, PlayedChild } from '../../../base/app/items/adapterTypes'
import { CONTENT_TYPE_CONFIG, isContentType, PLAYED_UNITS, type PlayedUnit } from '../../../base/app/items/contentTypes'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { Profile, ProfileData, UserDevice } from '../../../base/schemas/profiles'
import type { PlainObject } from '../../../base/schemas/values'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import type { CategoryChange } from '../../playlists/categoryModel'
import { type PlaylistMutation, playlistMutationKey } from '../../playlists/model'
import type { DocumentRef } from '../documents/localCopies'

type MemberOf<Key extends 'reminders' | 'recordings' | 'recommendations'> = NonNullable<ProfileData[Key]>[number]
export type Reminder = MemberOf<'reminders'>
export type Recording = MemberOf<'recordings'>
export type Recommendation = MemberOf<'recommendations'>

type ListedItem = CatalogItemRef & { _id: string; _contentType: string }

export type WatchingUpdate = Partial<Record<PlayedUnit, PlayedChild>> & {
  data: ListedItem
  /** True removes the item from the watchlist. */
  isWatching: boolean
  /** Seconds. */
  duration?: number
  position?: number
  program?: EpgProgram
}

/** Adds an item to the favourites or the watchlist, or removes it. */
export type ProfileIntent = {
  kind: 'favorite' | 'watchlist'
  contentType: string
  id: string
  desired: boolean
  hint?: CatalogItemRef
  /** For an item that returns to the watchlist: its removed entry, with the playback position. */
  entry?: WatchingEntry
}

/** `missing` and `found` hold keys of `missingOn`, `reminders` the ids of ended programmes. */
export type StaleEntries = { day?: number; missing?: string[]; found?: string[]; reminders?: string[] }

export type ProfileChange =
  | ProfileIntent
  | { kind: 'playlist'; mutation: PlaylistMutation }
  | CategoryChange
  | ({ kind: 'progress' } & WatchingUpdate)
  | { kind: 'search'; text: string; desired: boolean }
  | { kind: 'reminder'; reminder: Reminder; desired: boolean }
  | { kind: 'recording'; recording: Recording; desired: boolean }
  | { kind: 'epgFilter'; filter: NonNullable<ProfileData['epgFilter']> }
  | { kind: 'stale'; entries: StaleEntries }
  // Must not be applied twice, because it increments counts.
  | { kind: 'genresWatched'; groups: NonNullable<Recommendation['genres']>[] }
  // Creates the data document of a new profile.
  | { kind: 'begun' }
  | { kind: 'erase' }

/**
 * A purchase in progress, which keeps other devices from buying the same title. It may be dropped after `end`, in unix
 * seconds.
 */
export type OpenOrder = { id: string; device: string; end: number; order: object }

export type AccountChange =
  /** Without `logout`, a revoked device stays revoked. */
  | { kind: 'deviceSeen'; device: UserDevice }
  | { kind: 'deviceRemoved'; uuid: string }
  /** Revokes a device, which then has to sign out. */
  | { kind: 'deviceSentAway'; uuid: string | undefined }
  /** `speed` in Mbps. */
  | { kind: 'speedMeasured'; uuid: string; speed: number }
  | { kind: 'accountDeleted'; customer?: string }
  | { kind: 'defaultProfiles'; profiles: Profile[] }
  | { kind: 'kidsProfile' | 'profileAdded'; profile: Profile }
  | { kind: 'profileChanged'; id: string; fields: Profile }
  | { kind: 'profileDeleted'; id: string }
  | { kind: 'orderBegun'; order: OpenOrder }
  | { kind: 'orderOver'; id: string }
  /** Records a purchase, and ends the open order that it belongs to. */
  | { kind: 'purchase'; storageKey: string; record: PlainObject }

export type DocumentChange = ProfileChange | AccountChange

/** A change with the document and service that it was made for. */
export type PendingChange<Kind extends DocumentChange = DocumentChange> = Kind &
  DocumentRef & {
    service?: string
    /** The time of the change, in unix milliseconds. Also its id. */
    at: number
    /**
     * By how many seconds the device's clock was ahead of the assumed service time. Set if the service's time wasn't
     * known.
     */
    clockLead?: number
    /** Identifies the running application that made the change: a device may have several tabs. */
    writer?: string
    /** Null if this playback position must not rewind the title, see `unintendedRewinds`. */
    knownPlace?: null
  }

/** The id of the part of an item that was played, such as an episode, a song or a programme. */
export const playedUnitId = (watched: WatchingUpdate): string | undefined =>
  watched.program?.i ?? PLAYED_UNITS.map(field => watched[field]?._id).find(Boolean)

/** A separator that isn't expected in ids or names. */
export const KEY_SEPARATOR = '\n'

const listOf = (type: string, key: 'profileKey' | 'watchingsKey') =>
  isContentType(type) ? CONTENT_TYPE_CONFIG[type][key] : type

/** The key of an entry in a document. It begins with the key of the entry's container, such as a playlist. */
export const entityKey = (...names: unknown[]) => names.join(KEY_SEPARATOR)

/** The keys under which `lastChanges` stores the time of a change. */
export function entityKeysOf(change: PendingChange): string[] {
  switch (change.kind) {
    case 'favorite':
      return [entityKey('favorites', listOf(change.contentType, 'profileKey'), change.id)]
    case 'watchlist':
      return [entityKey('watchings', listOf(change.contentType, 'watchingsKey'), change.id)]
    case 'progress': {
      const title = entityKey('watchings', listOf(change.data._contentType, 'watchingsKey'), change.data._id)
      return [change.isWatching ? title : entityKey(title, playedUnitId(change) ?? '')]
    }
    case 'playlist': {
      const { op, playlistId } = change.mutation
      const playlist = entityKey('playlists', playlistId)
      return [op === 'create' || op === 'delete' ? playlist : entityKey(playlist, playlistMutationKey(change.mutation))]
    }
    case 'ownList':
      return [entityKey(change.list, change.screen)]
    case 'categoryCreated':
    case 'categoryDeleted':
      return [entityKey('categories', change.screen, change.name)]
    case 'categoryRenamed':
      return [entityKey('categories', change.screen, change.name, `to ${change.to}`)]
    case 'categoryTitles':
      return change.ids.map(id => entityKey('categories', change.screen, change.name, id))
    case 'search':
      return [entityKey('searches', change.text)]
    case 'reminder':
      return [entityKey('reminders', change.reminder.program?.i)]
    case 'recording':
      return [entityKey('recordings', change.recording._id, change.recording.program?.i)]
    case 'genresWatched':
      return [entityKey('recommendations', change.writer)]
    case 'profileAdded':
    case 'kidsProfile':
      return [entityKey('profiles', change.profile.id)]
    case 'profileDeleted':
      return [entityKey('profiles', change.id)]
    case 'profileChanged':
      return Object.keys(change.fields).map(key => entityKey('profiles', change.id, key))
    case 'deviceSeen':
      return [entityKey('devices', change.device.uuid, ...(change.device.logout === undefined ? ['use'] : []))]
    case 'deviceRemoved':
    case 'deviceSentAway':
      return [entityKey('devices', change.uuid)]
    case 'speedMeasured':
      return [entityKey('devices', change.uuid, 'speed')]
    case 'orderBegun':
      return [entityKey('orders', change.order.id)]
    case 'orderOver':
      return [entityKey('orders', change.id)]
    case 'purchase':
      return [entityKey('purchases', change.record.order_id ?? change.at)]
    // What the catalogue lacks isn't a viewer's choice, so it neither overrides one nor is overridden.
    case 'stale':
      return []
    default:
      return [change.kind]
  }
}

/** Whether the change counts as a deletion, which also overrides older changes within the deleted entry. */
export function isDeletion(change: DocumentChange): boolean {
  if (change.kind === 'playlist') return change.mutation.op === 'delete'
  if (change.kind === 'watchlist' || change.kind === 'categoryTitles') return !change.desired
  if (change.kind === 'progress') return change.isWatching
  return change.kind === 'categoryDeleted' || change.kind === 'profileDeleted' || change.kind === 'deviceRemoved'
}

export const isSameDocument = (one: DocumentRef, other: DocumentRef) =>
  one.owner === other.owner && one.profileId === other.profileId

/** A later change of these kinds doesn't replace an earlier one: they build on one another, or are counted. */
const NEVER_SUPERSEDED: readonly string[] = [
  'categoryCreated',
  'categoryDeleted',
  'categoryRenamed',
  'categoryTitles',
  'genresWatched',
]

/** Whether `later` replaces `earlier`, which then needn't be written. */
export const supersedes = (later: PendingChange, earlier: PendingChange): boolean =>
  isSameDocument(later, earlier) &&
  !NEVER_SUPERSEDED.includes(later.kind) &&
  entityKeysOf(later).length > 0 &&
  JSON.stringify(entityKeysOf(later)) === JSON.stringify(entityKeysOf(earlier))
