// A viewer's playlists as plain data: what they may contain, and how each change modifies them. A change may be applied
// more than once.
import { CONTENT_TYPE_CONFIG, isContentType } from '../../base/app/items/contentTypes'
import {
  EMPTY_PLAYLISTS,
  normalizeEntryShape,
  type UserPlaylist,
  type UserPlaylists,
} from '../../base/schemas/userPlaylists'

export type PlaylistKind = 'video' | 'audio'
/** Refers to a title, a season or a unit, in the same form as a playlist entry. */
export type SaveTarget = {
  type: string
  id: string
  season?: number | string | null
  all?: boolean
  subId?: string
}
export type PlaylistEntry = SaveTarget & { excluded?: string[]; addedAt: number }

/** Times are milliseconds. */
export type PlaylistMutation =
  | { op: 'create'; playlistId: string; name: string; kind: PlaylistKind; at: number }
  | { op: 'rename'; playlistId: string; name: string; at: number }
  | { op: 'delete'; playlistId: string }
  | { op: 'addItem'; playlistId: string; item: PlaylistEntry }
  | { op: 'removeItem'; playlistId: string; entryKey: string; at: number }
  | { op: 'excludeUnit'; playlistId: string; entryKey: string; unitId: string; at: number }

export const MAX_CUSTOM_PLAYLISTS_PER_KIND = 20
const MAX_ENTRIES_PER_PLAYLIST = 100
export const DEFAULT_PLAYLIST_ID_VIDEO = 'default:video'
export const DEFAULT_PLAYLIST_ID_AUDIO = 'default:audio'

/** Types whose units can only be removed together, if the title or season was added as a whole. */
export const GROUP_ONLY_TYPES: readonly string[] = ['Series', 'Courses']
/** Whether titles of the type are their own unit. */
export const isSingleUnitType = (type: string | undefined) => type === 'Movies' || type === 'Shorts'

/** The kind of playlist for a content type. Undefined for types that playlists can't contain. */
export const kindForContentType = (type = ''): PlaylistKind | undefined =>
  isContentType(type) ? CONTENT_TYPE_CONFIG[type].playlistKind : undefined

export const isDefaultPlaylistId = (id: string) => defaultKindOf(id) !== undefined

/** Removes `all` from films and shorts. */
export function normalizeTarget<Target extends SaveTarget>(target: Target): Target {
  const { all, ...single } = normalizeEntryShape(target)
  return (all && !isSingleUnitType(target.type) ? { ...single, all } : single) as Target
}

type Keyed = Partial<Record<'type' | 'id' | 'season' | 'all' | 'subId', unknown>>

/** Identifies an entry within its playlist. */
export const entryKey = ({ type, id, season, all, subId }: Keyed): string =>
  [type, id, season ?? '', all === true ? 'all' : '', subId ?? ''].join(':')

/** If two changes have the same key, the later one counts. */
export function playlistMutationKey(mutation: PlaylistMutation): string {
  switch (mutation?.op) {
    case 'create':
    case 'rename':
    case 'delete':
      return `${mutation.op}:${mutation.playlistId}`
    case 'addItem':
      return `item:${mutation.playlistId}:${entryKey(mutation.item ?? {})}`
    case 'removeItem':
      return `item:${mutation.playlistId}:${mutation.entryKey}`
    case 'excludeUnit':
      return `exclude:${mutation.playlistId}:${mutation.entryKey}:${mutation.unitId}`
    default:
      return `unknown:${(mutation as { op?: string } | undefined)?.op ?? ''}`
  }
}

export const customPlaylistsOfKind = (playlists: UserPlaylists | undefined, kind: string | undefined) =>
  (playlists?.custom ?? []).filter(one => one.kind === kind)

type Result = { playlists: UserPlaylists; outcome: 'mutated' | 'no-op' | 'unsupported' }

/** Whether the catalogue lacks the entry's title. Such entries don't count towards the limit. */
type IsMissing = (entry: PlaylistEntry) => boolean

/** Doesn't modify the given playlists. */
export function applyPlaylistMutationWithResult(
  given: UserPlaylists | undefined,
  mutation: PlaylistMutation,
  isMissing: IsMissing = () => false,
): Result {
  const playlists = given ?? EMPTY_PLAYLISTS()
  const changed = changedBy(playlists, mutation, isMissing)
  if (changed === 'unsupported') return { playlists, outcome: changed }
  return changed ? { playlists: changed, outcome: 'mutated' } : { playlists, outcome: 'no-op' }
}

function changedBy(
  playlists: UserPlaylists,
  mutation: PlaylistMutation,
  isMissing: IsMissing,
): UserPlaylists | 'unsupported' | undefined {
  const { custom = [] } = playlists
  const id = mutation?.playlistId
  if (typeof id !== 'string') return 'unsupported'
  const existing = custom.find(one => one.id === id)
  switch (mutation?.op) {
    case 'create': {
      const { name, kind, at } = mutation
      if (existing || customPlaylistsOfKind(playlists, kind).length >= MAX_CUSTOM_PLAYLISTS_PER_KIND) return undefined
      return { ...playlists, custom: [...custom, { id, name, kind, items: [], createdAt: at, updatedAt: at }] }
    }
    case 'rename': {
      const { name, at } = mutation
      if (!existing || (existing.name === name && existing.updatedAt === at)) return undefined
      return withCustom(playlists, id, { name, updatedAt: at })
    }
    case 'delete':
      return existing && { ...playlists, custom: custom.filter(one => one !== existing) }
    case 'addItem':
    case 'removeItem':
    case 'excludeUnit':
      return withItemsChanged(playlists, mutation, isMissing)
    default:
      return 'unsupported'
  }
}

/** Whether a new playlist was rejected because the stored document already had the maximum number. */
export function wasCreationRefused(stored: UserPlaylists | undefined, mutation: PlaylistMutation): boolean {
  if (mutation.op !== 'create' || stored?.custom?.some(({ id }) => id === mutation.playlistId)) return false
  return customPlaylistsOfKind(stored, mutation.kind).length >= MAX_CUSTOM_PLAYLISTS_PER_KIND
}

export const isPlaylistFull = (items: readonly PlaylistEntry[], isMissing: IsMissing): boolean =>
  items.filter(entry => !isMissing(entry)).length >= MAX_ENTRIES_PER_PLAYLIST

export const allPlaylistEntries = ({ default: defaults, custom = [] }: UserPlaylists = {}): PlaylistEntry[] =>
  [defaults?.video, defaults?.audio, ...custom].flatMap(one => (one?.items ?? []) as PlaylistEntry[])

export function withoutPlaylistEntries(
  playlists: UserPlaylists,
  isGone: (entry: PlaylistEntry) => boolean,
): UserPlaylists {
  const shorten = <One extends { items?: unknown }>(one: One): One => ({
    ...one,
    items: (one.items as PlaylistEntry[] | undefined)?.filter(entry => !isGone(entry)),
  })
  const { video = {}, audio = {} } = playlists.default ?? {}
  return {
    ...playlists,
    default: { ...playlists.default, video: shorten(video), audio: shorten(audio) },
    custom: playlists.custom?.map(shorten),
  }
}

const withCustom = (playlists: UserPlaylists, id: string, fields: Partial<UserPlaylist>): UserPlaylists => ({
  ...playlists,
  custom: playlists.custom?.map(one => (one.id === id ? { ...one, ...fields } : one)),
})

type ItemMutation = Extract<PlaylistMutation, { op: 'addItem' | 'removeItem' | 'excludeUnit' }>

function withItemsChanged(playlists: UserPlaylists, mutation: ItemMutation, isMissing: IsMissing) {
  const { playlistId } = mutation
  const defaultKind = defaultKindOf(playlistId)
  const custom = playlists.custom?.find(({ id }) => id === playlistId)
  const kind = defaultKind ?? custom?.kind
  if (!kind) return undefined
  const target = defaultKind ? playlists.default?.[defaultKind] : custom
  const items = itemsAfter((target?.items ?? []) as PlaylistEntry[], kind, mutation, isMissing)
  if (!items) return undefined
  const fields = { items, updatedAt: mutation.op === 'addItem' ? mutation.item.addedAt : mutation.at }
  return defaultKind
    ? { ...playlists, default: { ...playlists.default, [defaultKind]: { ...target, ...fields } } }
    : withCustom(playlists, playlistId, fields)
}

function defaultKindOf(playlistId: string): PlaylistKind | undefined {
  if (playlistId === DEFAULT_PLAYLIST_ID_VIDEO) return 'video'
  return playlistId === DEFAULT_PLAYLIST_ID_AUDIO ? 'audio' : undefined
}

function itemsAfter(items: PlaylistEntry[], kind: string, mutation: ItemMutation, isMissing: IsMissing) {
  if (mutation.op === 'removeItem') {
    // A removal that is applied again must not remove an entry that another device has added since.
    const remaining = items.filter(one => entryKey(one) !== mutation.entryKey || one.addedAt > mutation.at)
    return remaining.length < items.length ? remaining : undefined
  }
  const replaced = (entry: PlaylistEntry, replacement: PlaylistEntry) =>
    items.map(one => (one === entry ? replacement : one))
  if (mutation.op === 'excludeUnit') {
    const { unitId, at } = mutation
    const entry = items.find(one => entryKey(one) === mutation.entryKey)
    if (!entry || at <= entry.addedAt || entry.excluded?.includes(unitId)) return undefined
    return replaced(entry, { ...entry, excluded: [...(entry.excluded ?? []), unitId] })
  }
  const item = normalizeTarget(mutation.item)
  if (kindForContentType(item.type) !== kind) return undefined
  const existing = items.find(one => entryKey(one) === entryKey(item))
  if (!existing) return isPlaylistFull(items, isMissing) ? undefined : [...items, item]
  if (item.addedAt <= existing.addedAt) return undefined
  const { excluded: _, ...whole } = existing
  return replaced(existing, { ...whole, addedAt: item.addedAt })
}
