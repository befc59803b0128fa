// Everything that can be done to a viewer's documents, as plain data that can wait on the device. A change says what
// is to be true afterwards, so it may be applied again when nobody knows whether a write arrived.
import type { CatalogItemRef, PlayedChild } from '../../../app/items/adapterTypes'
import { CONTENT_TYPE_CONFIG, isContentType, PLAYED_UNITS, type PlayedUnit } from '../../../app/items/contentTypes'
import type { CategoryChange } from '../../../playlists/service/categoryModel'
import { type PlaylistMutation, playlistMutationKey } from '../../../playlists/service/playlistModel'
import type { EpgProgram } from '../../../schemas/epg'
import type { Profile, ProfileData, UserDevice } from '../../../schemas/profiles'
import type { PlainObject } from '../../../schemas/values'
import type { DocumentRef } from '../documents/localCopies'

type MemberOf<Key extends 'reminders' | 'recordings' | 'recommendations'> = NonNullable<ProfileData[Key]>[number]
export type Reminder = MemberOf<'reminders'>
export type Recording = MemberOf<'recordings'>
export type Recommendation = MemberOf<'recommendations'>

type ListedItem = CatalogItemRef & { _id: string; _contentType: string }

export type WatchingUpdate = Partial<Record<PlayedUnit, PlayedChild>> & {
  data: ListedItem
  /** True takes the item off the list. */
  isWatching: boolean
  /** Seconds. */
  duration?: number
  position?: number
  program?: EpgProgram
}

export type ProfileIntent = {
  kind: 'favorite' | 'watchlist'
  contentType: string
  id: string
  desired: boolean
  hint?: CatalogItemRef
}

/**
 * Listed titles that the catalogue lacks on this day, and those that are no longer missing, by their names in `missingOn`.
 * Of reminders, the ids of their programmes. Earlier versions named favourites to be deleted at once: those stay.
 */
export type StaleEntries = { day?: number; missing?: string[]; found?: string[]; reminders?: string[] }

/** Of a profile's data document. */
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
  // The one change that counts twice when it is applied twice.
  | { kind: 'genresWatched'; groups: NonNullable<Recommendation['genres']>[] }
  // A new profile gets its document.
  | { kind: 'begun' }
  | { kind: 'erase' }

/** What a device is just paying for: no other pays for that title meanwhile. `end`, in unix seconds, is long after it. */
export type OpenOrder = { id: string; device: string; end: number; order: object }

/** Of the all-profiles document. */
export type AccountChange =
  /** Without `logout` it is only in use, and stays sent away if it was. */
  | { kind: 'deviceSeen'; device: UserDevice }
  | { kind: 'deviceRemoved'; uuid: string }
  /** It is to sign out, and takes itself off the list then. */
  | { kind: 'deviceSentAway'; uuid: string | undefined }
  /** In Mbps. */
  | { kind: 'speedMeasured'; uuid: string; speed: number }
  | { kind: 'accountDeleted'; customer?: string }
  | { kind: 'defaultProfiles'; profiles: Profile[] }
  | { kind: 'kidsProfile' | 'profileAdded'; profile: Profile }
  | { kind: 'profileChanged'; id: string; fields: Profile }
  | { kind: 'profileDeleted'; id: string }
  | { kind: 'orderBegun'; order: OpenOrder }
  | { kind: 'orderOver'; id: string }
  /** Ends the order that it came from. */
  | { kind: 'purchase'; storageKey: string; record: PlainObject }

export type DocumentChange = ProfileChange | AccountChange

/**
 * Where a change belongs, fixed at the press. `at`, by the service's time, orders the changes and tells them apart, and
 * `writer` is the page. `knownPlace` is null for what was watched while the lists couldn't be read.
 */
export type PendingChange<Kind extends DocumentChange = DocumentChange> = Kind &
  DocumentRef & { service?: string; at: number; writer?: string; knownPlace?: null }

/** The programme, episode or song that was played of an item. */
export const playedPartId = (watched: WatchingUpdate): string | undefined =>
  watched.program?.i ?? PLAYED_UNITS.map(field => watched[field]?._id).find(Boolean)

/** No name has a line break. */
export const KEY_SEPARATOR = '\n'

const listOf = (type: string, key: 'profileKey' | 'watchingsKey') =>
  isContentType(type) ? CONTENT_TYPE_CONFIG[type][key] : type

/** A thing's name begins with that of what it belongs to. */
export const entityKey = (...names: unknown[]) => names.join(KEY_SEPARATOR)

/** What a change is about. */
export function entityKeysOf(change: PendingChange): string[] {
  switch (change.kind) {
    case 'favorite':
      return [entityKey('favorites', listOf(change.contentType, 'profileKey'), change.id)]
    case 'watchlist':
      return [entityKey('watchings', listOf(change.contentType, 'watchingsKey'), change.id)]
    case 'progress': {
      const title = entityKey('watchings', listOf(change.data._contentType, 'watchingsKey'), change.data._id)
      return [change.isWatching ? title : entityKey(title, playedPartId(change) ?? '')]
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
    // What is missing from the catalogue is so for every device.
    case 'stale':
      return []
    default:
      return [change.kind]
  }
}

/** With all that stands under it. */
export function isDeletion(change: DocumentChange): boolean {
  if (change.kind === 'playlist') return change.mutation.op === 'delete'
  if (change.kind === 'watchlist' || change.kind === 'categoryTitles') return !change.desired
  if (change.kind === 'progress') return change.isWatching
  return change.kind === 'categoryDeleted' || change.kind === 'profileDeleted' || change.kind === 'deviceRemoved'
}

export const isSameDocument = (one: DocumentRef, other: DocumentRef) =>
  one.owner === other.owner && one.profileId === other.profileId

/** They build on one another, or are counted. */
const ALL_COUNT: readonly string[] = [
  'categoryCreated',
  'categoryDeleted',
  'categoryRenamed',
  'categoryTitles',
  'genresWatched',
]

/** Whether the later one makes the earlier needless. */
export const supersedes = (later: PendingChange, earlier: PendingChange): boolean =>
  isSameDocument(later, earlier) &&
  !ALL_COUNT.includes(later.kind) &&
  entityKeysOf(later).length > 0 &&
  JSON.stringify(entityKeysOf(later)) === JSON.stringify(entityKeysOf(earlier))
