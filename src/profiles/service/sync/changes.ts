// Everything that can be done to a viewer's documents, as plain data that can wait on the device. A change says what
// is to be true afterwards, so it may be applied again when nobody knows whether a write arrived.
import type { CatalogItemRef, PlayedChild } from '../../../app/items/adapterTypes'
import { PLAYED_UNITS, type PlayedUnit } from '../../../app/items/contentTypes'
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

export type WatchingCall = Partial<Record<PlayedUnit, PlayedChild>> & {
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
  | ({ kind: 'progress' } & WatchingCall)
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
  /**
   * `shown`: what the viewer saw in these fields before. `known`, once it was written: what the document had in them, and
   * which writes of other devices it held.
   */
  | {
      kind: 'profileChanged'
      id: string
      fields: Profile
      shown?: Profile
      known?: { fields: Profile; writes: Record<string, number> }
    }
  | { kind: 'profileDeleted'; id: string }
  | { kind: 'orderBegun'; order: OpenOrder }
  | { kind: 'orderOver'; id: string }
  /** Ends the order that it came from. */
  | { kind: 'purchase'; storageKey: string; record: PlainObject }

export type Change = ProfileChange | AccountChange

/**
 * Where a change belongs, fixed at the press. `at` orders the changes and tells them apart. `knownPlace`: where the device
 * had what was watched, before all that waits; null when the lists couldn't be read.
 */
export type Waiting<Kind extends Change = Change> = Kind &
  DocumentRef & { service?: string; at: number; knownPlace?: number | null }

/** The programme, episode or song that was played of an item. */
export const partOf = (watched: WatchingCall): string | undefined =>
  watched.program?.i ?? PLAYED_UNITS.map(field => watched[field]?._id).find(Boolean)

/** Of two changes with one key, the later makes the earlier needless. Changes without a key all count. */
function intentKey(change: Change): string | undefined {
  switch (change.kind) {
    case 'favorite':
    case 'watchlist':
      return `${change.kind}:${change.contentType}:${change.id}`
    case 'playlist':
      return `playlist:${playlistMutationKey(change.mutation)}`
    case 'ownList':
      return `${change.list}:${change.screen}`
    case 'progress':
      return `progress:${change.data._contentType}:${change.data._id}:${partOf(change) ?? ''}`
    case 'search':
      return `search:${change.text}`
    case 'reminder':
      return `reminder:${change.reminder.program?.i}`
    case 'recording':
      return `recording:${change.recording._id}:${change.recording.program?.i}`
    case 'epgFilter':
      return change.kind
    case 'deviceSeen':
      return `${change.device.logout === undefined ? 'use' : 'device'}:${change.device.uuid}`
    case 'deviceRemoved':
    case 'deviceSentAway':
      return `device:${change.uuid}`
    case 'speedMeasured':
      return `speed:${change.uuid}`
    case 'orderBegun':
      return `order:${change.order.id}`
    case 'orderOver':
      return `order:${change.id}`
    default:
      return undefined
  }
}

export const isSameDocument = (one: DocumentRef, other: DocumentRef) =>
  one.owner === other.owner && one.profileId === other.profileId

export function replaces(later: Waiting, earlier: Waiting): boolean {
  const key = intentKey(later)
  return key !== undefined && isSameDocument(later, earlier) && key === intentKey(earlier)
}
