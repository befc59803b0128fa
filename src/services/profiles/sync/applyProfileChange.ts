// These functions must not modify the given document, because the store may hold its lists. They must not change a
// store either: the document may belong to another profile or account.
import type { ContentAdapter, WatchingChange } from '../../../base/app/items/adapterTypes'
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ProfileData } from '../../../base/schemas/profiles'
import { applyCategoryChange } from '../../playlists/categoryModel'
import { applyPlaylistMutationWithResult, withoutPlaylistEntries } from '../../playlists/model'
import { idOf, type ListEntry, type ListsByKey } from '../documents/listEntries'
import { isMissing, type ListName, missingPlaylistEntryKey, missingTitleKey } from '../lists/missingTitles'
import { entityKey, type PendingChange, type ProfileIntent, type Recommendation, type StaleEntries } from './changes'
import { isChangedSince } from './lastWriteWins'

const SEARCH_HISTORY_LIMIT = 20

/** A title is deleted after so many days on which it was found to be missing. */
const MISSING_DAYS_BEFORE_DELETION = 21

// Cached by list, so a changed list must be a new array.
const favoriteIds = new WeakMap<ListEntry[], Set<string>>()

export function isFavoriteMember(document: ProfileData | null | undefined, adapter: ContentAdapter, id: string) {
  const list = document?.favorites?.[adapter.config.profileKey]
  if (!list) return false
  const ids = favoriteIds.get(list) ?? new Set(list.map(idOf))
  favoriteIds.set(list, ids)
  return ids.has(id)
}

/** Returns undefined for the deletion of the document (`erase`), and for a change that this version doesn't know. */
export function applyProfileChange(document: ProfileData, change: PendingChange): ProfileData | undefined {
  switch (change.kind) {
    case 'favorite':
    case 'watchlist':
      return applyMembershipIntent(document, change)
    case 'progress': {
      const { data, isWatching, duration, position, at, ...props } = change
      const adapter = findContentAdapter(data._contentType)
      return adapter && withWatching(document, adapter, { data, isWatching, duration, position, props }, at)
    }
    case 'search': {
      const others = (document.searches ?? []).filter(text => text !== change.text)
      return {
        ...document,
        searches: change.desired ? [change.text, ...others].slice(0, SEARCH_HISTORY_LIMIT) : others,
      }
    }
    case 'reminder': {
      const { reminder, desired } = change
      const reminders = withMember(document.reminders, reminder, desired, one => one.program?.i === reminder.program?.i)
      return { ...document, reminders }
    }
    case 'recording': {
      const { _id, program } = change.recording
      const isSame = (one: typeof change.recording) => one._id === _id && one.program?.i === program?.i
      return { ...document, recordings: withMember(document.recordings, change.recording, change.desired, isSame) }
    }
    case 'epgFilter':
      return { ...document, epgFilter: { ...document.epgFilter, ...change.filter } }
    case 'playlist': {
      const { playlists, outcome } = applyPlaylistMutationWithResult(document.playlists, change.mutation, entry =>
        isMissing(document, missingPlaylistEntryKey(entry)),
      )
      if (outcome === 'unsupported') return undefined
      return outcome === 'no-op' ? document : { ...document, playlists }
    }
    case 'ownList':
    case 'categoryCreated':
    case 'categoryDeleted':
    case 'categoryRenamed':
    case 'categoryTitles':
      return applyCategoryChange(document, change)
    case 'stale':
      return withoutStale(document, change.entries)
    case 'genresWatched': {
      const counts = (document.recommendations ?? []).filter(({ genres }) => genres?.length)
      return { ...document, recommendations: change.groups.reduce(withGenreCounted, counts) }
    }
    case 'begun':
      return document
    default:
      return undefined
  }
}

function withMember<T>(list: T[] = [], member: T, desired: boolean, isSame: (one: T) => boolean): T[] {
  if (!desired) return list.filter(one => !isSame(one))
  return list.some(isSame) ? list : [...list, member]
}

function applyMembershipIntent(document: ProfileData, change: PendingChange<ProfileIntent>) {
  const { kind, contentType, id, desired, hint, entry, at } = change
  const adapter = findContentAdapter(contentType)
  if (!adapter) return undefined
  if (kind === 'watchlist') {
    const isWatching = adapter.getWatchingStatusIn(document, id) !== undefined
    if (isWatching === desired) return document
    if (entry) {
      const { watchings } = document
      const { watchingsKey } = adapter.config
      return { ...document, watchings: { ...watchings, [watchingsKey]: [entry, ...(watchings?.[watchingsKey] ?? [])] } }
    }
    return withWatching(document, adapter, { data: { ...hint, _id: id }, isWatching }, at)
  }
  if (isFavoriteMember(document, adapter, id) === desired) return document
  const { profileKey } = adapter.config
  const record = adapter.lookupCatalogItem(id, hint)
  const list = withMember<ListEntry>(
    document.favorites?.[profileKey],
    record._id ? record : id,
    desired,
    one => idOf(one) === id,
  )
  return { ...document, favorites: { ...document.favorites, [profileKey]: list } }
}

function withWatching(
  document: ProfileData,
  adapter: ContentAdapter,
  change: Omit<WatchingChange, 'newProfile'>,
  at: number,
) {
  const newProfile = { ...document }
  const isWatchedSince = (id: string) =>
    isChangedSince(document, entityKey('watchings', adapter.config.watchingsKey, id), at)
  adapter.handleWatching({ ...change, newProfile, isWatchedSince })
  return newProfile
}

function withoutStale(document: ProfileData, { day = 0, missing = [], found = [], reminders = [] }: StaleEntries) {
  const missingDays = new Map(Object.entries(document.missingOn ?? {}).filter(([name]) => !found.includes(name)))
  for (const name of missing) missingDays.set(name, [...new Set([...(missingDays.get(name) ?? []), day])])
  const deletedKeys = new Set(
    [...missingDays.keys()].filter(name => (missingDays.get(name)?.length ?? 0) >= MISSING_DAYS_BEFORE_DELETION),
  )
  for (const name of deletedKeys) missingDays.delete(name)
  const { playlists } = document
  return {
    ...document,
    ...(deletedKeys.size > 0 && {
      favorites: withoutGone('favorites', document.favorites, deletedKeys),
      watchings: withoutGone('watchings', document.watchings, deletedKeys),
      playlists:
        playlists && withoutPlaylistEntries(playlists, entry => deletedKeys.has(missingPlaylistEntryKey(entry))),
    }),
    missingOn: Object.fromEntries(missingDays),
    reminders: document.reminders?.filter(({ program }) => !reminders.includes(program?.i ?? '')),
  }
}

const withoutGone = <Lists extends ListsByKey>(name: ListName, lists: Lists | undefined, gone: ReadonlySet<string>) =>
  Object.fromEntries(
    Object.entries(lists ?? {}).map(([key, list]) => [
      key,
      list?.filter(entry => !gone.has(missingTitleKey(name, key, idOf(entry)))),
    ]),
  ) as Lists

// `group` holds the names of one genre in different languages.
function withGenreCounted(counts: Recommendation[], group: NonNullable<Recommendation['genres']>): Recommendation[] {
  const names = group.map(({ genre }) => genre).filter(Boolean)
  if (names.length === 0) return counts
  const known = counts.find(({ genres }) => genres?.some(({ genre }) => names.includes(genre)))
  if (!known) return [...counts, { genres: group, count: 1 }]
  const { genres = [], count } = known
  const added = group.filter(
    one => !genres.some(({ genre, language }) => genre === one.genre && language === one.language),
  )
  const raised = { ...known, genres: [...genres, ...added], count: (Number(count) || 0) + 1 }
  return counts.map(one => (one === known ? raised : one))
}
