// Playlists that the operator has put together; those of viewers are in userPlaylists.ts.
import * as z from 'zod/mini'
import { keys, maybeList, maybeNumber, maybeText, text } from './fieldTypes'
import { ImagesSchema, PayPerViewSchema, PlacementSchema, SharedContentTypeShape } from './items/shared'
import { AlbumsStreamSchema } from './items/streams'
import { asText, isPlainObject, type PlainObject } from './values'

const PlaylistKindSchema = z.enum(['songs', 'episodes'])
const ENTRY_TYPE = new Map<unknown, unknown>([
  ['songs', 'song'],
  ['episodes', 'episode'],
])

const PlaylistItemSchema = z.strictObject({
  ...keys(text, '_id', 'item_id', 'name', 'duration'),
  type: z.enum(['song', 'episode']),
  ...keys(maybeText, 'parent_id', 'parent_name', 'provider'),
  images: ImagesSchema,
  number: maybeNumber,
  people: z.optional(z.array(text)),
  streams: AlbumsStreamSchema,
})

export const PlaylistsSchema = z
  .strictObject({
    ...SharedContentTypeShape,
    _contentType: z.literal('Playlists'),
    kind: PlaylistKindSchema,
    placement: z.optional(PlacementSchema),
    moods: maybeList,
    payperview: z.optional(PayPerViewSchema),
    items: z.optional(z.array(PlaylistItemSchema)),
  })
  .check(({ value, issues }) => {
    const expected = ENTRY_TYPE.get(value.kind)
    value.items?.forEach(({ type }, index) => {
      if (type === expected) return
      const message = `entry ${index} is of type "${type}", a playlist of ${value.kind} takes "${expected}"`
      issues.push({ code: 'custom', input: value, path: ['items', index, 'type'], message })
    })
  })

/** Drops entries that can't be played or have the wrong type, and unifies the ids and streams of the others. */
export function normalizePlaylistItems(playlist: unknown): unknown {
  if (!isPlainObject(playlist) || !Array.isArray(playlist.items)) return playlist
  const expected = ENTRY_TYPE.get(playlist.kind)
  const items = playlist.items.flatMap((entry, index) =>
    isPlainObject(entry) && (expected === undefined || entry.type === expected) ? playableEntry(entry, index) : [],
  )
  return { ...playlist, items }
}

function playableEntry(entry: PlainObject, index: number): PlainObject[] {
  const { song_id, episode_id, ...rest } = entry
  const [nestedKey, ownId] =
    entry.type === 'song' ? ['albums', song_id] : entry.type === 'episode' ? ['podcasts', episode_id] : []

  const streams = isPlainObject(entry.streams) ? entry.streams : {}
  const isFlat = typeof streams.url === 'string'
  const block = isFlat ? streams : nestedKey && streams[nestedKey]
  if (!isPlainObject(block) || typeof block.url !== 'string' || block.url.trim() === '') return []

  const itemId = asText(entry.item_id) || asText(ownId)
  if (!itemId) return []

  const { url, allow_downloads, expiration_downloads } = block
  const parentId = asText(entry.parent_id)
  // The index makes the id unique if a playlist contains a title twice.
  const generatedId = `${parentId ? `${parentId}_` : ''}${itemId}_${index}`
  return [
    {
      ...rest,
      _id: (isFlat ? asText(entry._id) : undefined) ?? generatedId,
      item_id: itemId,
      streams: {
        url,
        ...(typeof allow_downloads === 'boolean' && { allow_downloads }),
        ...(typeof expiration_downloads === 'string' && { expiration_downloads }),
      },
    },
  ]
}
