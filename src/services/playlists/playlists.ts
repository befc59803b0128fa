import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { profileStore } from '../../base/app/stores/profileStore'
import { getTranslation } from '../../base/app/texts/texts'
import type { UserPlaylists } from '../../base/schemas/userPlaylists'
import { submitProfileChangeDebounced } from '../profiles/documentSync'
import { isMissing, missingPlaylistEntryKey } from '../profiles/lists/missingTitles'
import { pruneStaleProfileData } from '../profiles/selection/pruneStaleProfileData'
import { type PlaylistEntrySource, type PlaylistUnitRow, unitPlaylistSources } from './hydration'
import {
  DEFAULT_PLAYLIST_ID_AUDIO,
  DEFAULT_PLAYLIST_ID_VIDEO,
  entryKey,
  GROUP_ONLY_TYPES,
  isDefaultPlaylistId,
  isPlaylistFull,
  kindForContentType,
  normalizeTarget,
  type PlaylistEntry,
  type PlaylistKind,
  type PlaylistMutation,
  type SaveTarget,
} from './model'
import { type PlaylistNameError, validatePlaylistName } from './names'

/** `items` is the stored list itself. Times are milliseconds. */
export type ResolvedPlaylist = {
  id: string
  name: string
  kind: PlaylistKind
  items: readonly PlaylistEntry[]
  updatedAt: number
  isDefault: boolean
}

export const defaultPlaylistName = (): string => getTranslation('default_playlist')

const currentProfile = () => profileStore.getState().profileStripped
const storedPlaylists = (): UserPlaylists | undefined => currentProfile()?.playlists

const mutate = (mutation: PlaylistMutation) => submitProfileChangeDebounced({ kind: 'playlist', mutation })

const NO_ITEMS: readonly PlaylistEntry[] = []
type Stored = { items?: unknown; updatedAt?: unknown }

const contentOf = (stored: Stored | undefined) => ({
  items: (stored?.items as readonly PlaylistEntry[] | undefined) ?? NO_ITEMS,
  updatedAt: Number(stored?.updatedAt) || 0,
})

const defaultPlaylist = (playlists: UserPlaylists | undefined, kind: PlaylistKind): ResolvedPlaylist => ({
  id: kind === 'video' ? DEFAULT_PLAYLIST_ID_VIDEO : DEFAULT_PLAYLIST_ID_AUDIO,
  name: defaultPlaylistName(),
  kind,
  ...contentOf(playlists?.default?.[kind]),
  isDefault: true,
})

/** The default playlists first, then the viewer's own from the oldest to the newest. */
export function getPlaylists(kind?: PlaylistKind, playlists = storedPlaylists()): ResolvedPlaylist[] {
  const custom = (playlists?.custom ?? [])
    .filter(one => !kind || one.kind === kind)
    .sort((one, other) => (Number(one.createdAt) || 0) - (Number(other.createdAt) || 0))
    .map(
      (one): ResolvedPlaylist => ({
        id: one.id ?? '',
        name: one.name ?? '',
        kind: one.kind as PlaylistKind,
        ...contentOf(one),
        isDefault: false,
      }),
    )
  const defaults = kind ? [kind] : (['video', 'audio'] as const)
  return [...defaults.map(one => defaultPlaylist(playlists, one)), ...custom]
}

export const resolvePlaylist = (id: string, playlists = storedPlaylists()): ResolvedPlaylist | undefined =>
  getPlaylists(undefined, playlists).find(playlist => playlist.id === id)

export type PlaylistError = PlaylistNameError | 'not_found' | 'not_allowed'

const randomText = () => Math.random().toString(36).slice(2, 8).padEnd(6, '0')

export function createPlaylist(name: string, kind: PlaylistKind): { id: string } | { error: PlaylistError } {
  if (!currentProfile()) return { error: 'not_found' }
  const error = validatePlaylistName(storedPlaylists(), { name, kind, defaultName: defaultPlaylistName() })
  if (error) return { error }
  const at = serviceTimeMs()
  const playlistId = `pl_${at.toString(36)}${randomText()}`
  mutate({ op: 'create', playlistId, name: name.trim(), kind, at })
  return { id: playlistId }
}

/** Finds one of the viewer's own playlists. The default ones can't be renamed or deleted. */
function findCustom(id: string): ResolvedPlaylist | { error: PlaylistError } {
  if (currentProfile() && isDefaultPlaylistId(id)) return { error: 'not_allowed' }
  return (currentProfile() && resolvePlaylist(id)) || { error: 'not_found' }
}

type Outcome = { ok: true } | { error: PlaylistError }

export function renamePlaylist(id: string, name: string): Outcome {
  const playlist = findCustom(id)
  if ('error' in playlist) return playlist
  const check = { name, kind: playlist.kind, defaultName: defaultPlaylistName(), renamedId: id }
  const error = validatePlaylistName(storedPlaylists(), check)
  if (error) return { error }
  mutate({ op: 'rename', playlistId: id, name: name.trim(), at: serviceTimeMs() })
  return { ok: true }
}

/** Deletes at once, so callers must ask for a confirmation. */
export function deletePlaylist(id: string): Outcome {
  const playlist = findCustom(id)
  if ('error' in playlist) return playlist
  mutate({ op: 'delete', playlistId: id })
  return { ok: true }
}

const hasReachedLimit = ({ items }: ResolvedPlaylist) =>
  isPlaylistFull(items, entry => isMissing(currentProfile() ?? {}, missingPlaylistEntryKey(entry)))

// A change to an entry must be dated after its addition, even if a device with a clock ahead of this one has added it.
const laterThan = (entry: PlaylistEntry) => Math.max(serviceTimeMs(), entry.addedAt + 1)

const removeEntry = (playlistId: string, entry: PlaylistEntry) =>
  mutate({ op: 'removeItem', playlistId, entryKey: entryKey(entry), at: laterThan(entry) })

export type AddResult = 'added' | 'rejected' | 'limit_reached'

/** An existing entry gets its excluded units back, and the result is "added". */
export async function addToPlaylists(
  target: SaveTarget,
  playlistIds: readonly string[],
): Promise<Record<string, AddResult>> {
  const kind = kindForContentType(target.type)
  const profileId = currentProfile()?.id
  const results: Record<string, AddResult> = {}
  if (!kind || !profileId) return results
  const item: PlaylistEntry = { ...normalizeTarget(target), addedAt: serviceTimeMs() }
  for (const playlistId of playlistIds) {
    const playlist = resolvePlaylist(playlistId)
    // `pruneStaleProfileData` may find that the catalogue lacks some entries, which then don't count towards the limit.
    if (playlist && hasReachedLimit(playlist)) await pruneStaleProfileData()
    if (currentProfile()?.id !== profileId) return results
    results[playlistId] = addTo(resolvePlaylist(playlistId), item, kind)
  }
  return results
}

function addTo(playlist: ResolvedPlaylist | undefined, item: PlaylistEntry, kind: PlaylistKind): AddResult {
  if (playlist?.kind !== kind) return 'rejected'
  const existing = entryOf(playlist.id, entryKey(item))
  if (!existing && hasReachedLimit(playlist)) return 'limit_reached'
  const addedAt = existing ? laterThan(existing) : item.addedAt
  mutate({ op: 'addItem', playlistId: playlist.id, item: { ...item, addedAt } })
  return 'added'
}

const entryOf = (playlistId: string, key: string) =>
  resolvePlaylist(playlistId)?.items.find(entry => entryKey(entry) === key)

export function excludeUnitFromPlaylist(playlistId: string, key: string, unitId: string): boolean {
  const entry = entryOf(playlistId, key)
  if (!entry || entry.excluded?.includes(unitId)) return false
  return mutate({ op: 'excludeUnit', playlistId, entryKey: key, unitId, at: laterThan(entry) })
}

/** Removes a unit. A series, a season or a course that was added as a whole is removed as a whole. */
export function removeUnitFromPlaylist(playlistId: string, { id, sources }: Pick<PlaylistUnitRow, 'id' | 'sources'>) {
  const result = { dispatched: false, removedWholeGroup: false }
  for (const { entryKey: key, origin } of sources) {
    const entry = entryOf(playlistId, key)
    if (!entry) continue
    const removesGroup = origin === 'group' && GROUP_ONLY_TYPES.includes(entry.type)
    const isDone =
      origin === 'single' || removesGroup
        ? removeEntry(playlistId, entry)
        : excludeUnitFromPlaylist(playlistId, key, id)
    result.dispatched ||= isDone
    result.removedWholeGroup ||= isDone && removesGroup
  }
  return result
}

/** The results of `unitPlaylistSources` by playlist id, without the empty ones. */
export function getUnitPlaylistSources(target: SaveTarget): Record<string, PlaylistEntrySource[]> {
  const sourcesByPlaylist = getPlaylists().map(
    playlist => [playlist.id, unitPlaylistSources(playlist, target)] as const,
  )
  return Object.fromEntries(sourcesByPlaylist.filter(([, sources]) => sources.length > 0))
}

const ERROR_TEXTS: Record<PlaylistError, string> = {
  duplicate_name: 'playlist_name_exists',
  limit_reached: 'playlist_limit_reached',
  invalid_name: 'playlist_name_invalid',
  not_found: 'playlist_name_invalid',
  not_allowed: 'playlist_name_invalid',
}

export const playlistErrorText = (error: PlaylistError): string => ERROR_TEXTS[error]
