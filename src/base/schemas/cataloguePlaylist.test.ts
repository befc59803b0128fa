import { expect, test } from 'vitest'
import { normalizePlaylistItems } from './cataloguePlaylist'

const streams = { url: 'a.mp3' }
const nested = { albums: streams }

test.each<[what: string, entry: unknown, expected: object | undefined]>([
  ['playable', { _id: 'e', item_id: 's', streams }, { _id: 'e', item_id: 's', streams }],
  ['without an id of its own', { item_id: 's', streams }, { _id: 's_1', item_id: 's', streams }],
  [
    'with a nested stream',
    { _id: 'e', song_id: 's', parent_id: 'a', streams: nested },
    { _id: 'a_s_1', item_id: 's', parent_id: 'a', streams },
  ],
  ['with numbers as ids', { _id: 4, song_id: 5, streams }, { _id: '4', item_id: '5', streams }],
  [
    'with more than a playlist needs',
    {
      _id: 'e',
      item_id: 's',
      streams: { url: ' a ', allow_downloads: 'true', expiration_downloads: '0', deeplink: '' },
    },
    { _id: 'e', item_id: 's', streams: { url: ' a ', expiration_downloads: '0' } },
  ],
  ['of another type', { type: 'episode', item_id: 's', streams }, undefined],
  ['without a stream', { item_id: 's', streams: { url: ' ' } }, undefined],
  ['without the song', { _id: 'e', episode_id: 's', streams }, undefined],
  ["that isn't a record", null, undefined],
])('an entry %s is normalised', (_, entry, expected) => {
  const song = entry && { type: 'song', ...entry }
  // The dropped entry in front still counts for the index in the id.
  const playlist = { _id: 'p', kind: 'songs', items: [7, song] }
  expect(normalizePlaylistItems(playlist)).toEqual({
    ...playlist,
    items: expected ? [{ type: 'song', ...expected }] : [],
  })
})

test.each([null, [], { items: 'none' }])('%o has no entries and is returned unchanged', value => {
  expect(normalizePlaylistItems(value)).toBe(value)
})
