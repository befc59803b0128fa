// The viewer's own playlists, as stored in the profile, with times in milliseconds.
import * as z from 'zod/mini'
import { keys, maybeFlag, maybeNumber, maybeText, number, text } from './fieldTypes'
import type { Received } from './parse'
import { isPlainObject, withRenamedKeys } from './values'

/** An entry of these types is the whole collection, unless it names a season or a unit. */
const COLLECTION_ENTRY_TYPES: readonly string[] = ['Series', 'Podcasts', 'Albums', 'Audiobooks', 'Courses']

/**
 * Corrects an entry so that it refers to exactly one thing: a unit, a season, the whole collection, or the item itself.
 */
export function normalizeEntryShape<T>(entry: T): T {
  if (!isPlainObject(entry)) return entry
  const { subId, season, all, excluded, ...rest } = entry
  if (isSet(subId)) return { ...rest, subId } as T
  const isSeason = isSet(season)
  const isWhole = !isSeason && (Boolean(all) || COLLECTION_ENTRY_TYPES.includes(entry.type as string))
  return {
    ...rest,
    ...(isSeason && { season }),
    ...(isWhole && { all: true }),
    ...((isSeason || isWhole) && isSet(excluded) && { excluded }),
  } as T
}

const isSet = (value: unknown) => value !== undefined && value !== null

const preprocessPlaylistItem = (entry: unknown) =>
  normalizeEntryShape(withRenamedKeys(entry, { subid: 'subId', addedat: 'addedAt' }))

const withTimes = (playlist: unknown) => withRenamedKeys(playlist, { createdat: 'createdAt', updatedat: 'updatedAt' })

const PlaylistItemSchema = z.pipe(
  z.transform(preprocessPlaylistItem),
  z.strictObject({
    ...keys(text, 'type', 'id'),
    season: maybeNumber,
    all: maybeFlag,
    subId: maybeText,
    excluded: z.optional(z.array(text)),
    addedAt: number,
  }),
)

const items = z._default(z.array(PlaylistItemSchema), () => [])

const PlaylistSchema = z.pipe(
  z.transform(withTimes),
  z.strictObject({
    ...keys(text, 'id', 'name'),
    kind: z.enum(['video', 'audio']),
    items,
    createdAt: number,
    updatedAt: number,
  }),
)

const DefaultPlaylistSchema = z.pipe(z.transform(withTimes), z.strictObject({ items, updatedAt: number }))

export const UserPlaylistsSchema = z.strictObject({
  custom: z._default(z.array(PlaylistSchema), () => []),
  default: z.strictObject({ video: DefaultPlaylistSchema, audio: DefaultPlaylistSchema }),
})

export type UserPlaylists = Received<z.output<typeof UserPlaylistsSchema>>
export type UserPlaylist = Received<z.output<typeof PlaylistSchema>>
export type UserPlaylistEntry = Received<z.output<typeof PlaylistItemSchema>>

export const EMPTY_PLAYLISTS = (): z.output<typeof UserPlaylistsSchema> => ({
  custom: [],
  default: { video: { items: [], updatedAt: 0 }, audio: { items: [], updatedAt: 0 } },
})
