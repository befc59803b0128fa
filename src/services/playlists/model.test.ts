import { expect, test } from 'vitest'
import { EMPTY_PLAYLISTS } from '../../base/schemas/userPlaylists'
import {
  applyPlaylistMutationWithResult,
  entryKey,
  type PlaylistEntry,
  type PlaylistMutation,
  playlistMutationKey,
} from './model'
import { validatePlaylistName } from './names'

const AUDIO = 'default:audio'
const album = (id: string, fields: Partial<PlaylistEntry> = {}): PlaylistEntry => ({
  ...{ type: 'Albums', id, all: true, addedAt: 10 },
  ...fields,
})
const add = (item: PlaylistEntry, playlistId = AUDIO): PlaylistMutation => ({ op: 'addItem', playlistId, item })
const create = (playlistId: string, name = playlistId): PlaylistMutation => ({
  ...{ op: 'create', playlistId, name },
  ...{ kind: 'audio', at: 1 },
})

/** Applies the changes, and returns their outcomes and the resulting playlists. */
function run(...mutations: PlaylistMutation[]) {
  let playlists = EMPTY_PLAYLISTS() as ReturnType<typeof applyPlaylistMutationWithResult>['playlists']
  const outcomes = mutations.map(mutation => {
    const before = JSON.stringify(playlists)
    const result = applyPlaylistMutationWithResult(playlists, mutation)
    expect(JSON.stringify(playlists)).toBe(before)
    playlists = result.playlists
    return result.outcome
  })
  return { outcomes, playlists, items: playlists.default?.audio?.items as PlaylistEntry[] }
}

test.each([
  [{ type: 'Movies', id: 'film7' }, 'Movies:film7:::'],
  [{ type: 'Series', id: 'show4', all: true }, 'Series:show4::all:'],
  [{ type: 'Series', id: 'show4', season: 2 }, 'Series:show4:2::'],
  [{ type: 'Albums', id: 'album5', subId: 'song8' }, 'Albums:album5:::song8'],
])('the entry %o has the key %s', (entry, key) => {
  expect(entryKey(entry)).toBe(key)
  expect(playlistMutationKey(add({ ...entry, addedAt: 1 }, 'p'))).toBe(`item:p:${key}`)
  expect(playlistMutationKey({ op: 'removeItem', playlistId: 'p', entryKey: key, at: 1 })).toBe(`item:p:${key}`)
})

test('applying a change a second time has no effect', () => {
  const key = entryKey(album('al1'))
  const mutations: PlaylistMutation[] = [
    create('p'),
    { op: 'rename', playlistId: 'p', name: 'Road', at: 3 },
    add(album('al1')),
    { op: 'excludeUnit', playlistId: AUDIO, entryKey: key, unitId: 'so2', at: 11 },
  ]
  const { outcomes, playlists, items } = run(...mutations.flatMap(mutation => [mutation, mutation]))
  expect(outcomes).toEqual(mutations.flatMap(() => ['mutated', 'no-op']))
  expect(playlists.custom).toEqual([{ id: 'p', name: 'Road', kind: 'audio', items: [], createdAt: 1, updatedAt: 3 }])
  expect(items).toEqual([album('al1', { excluded: ['so2'] })])
})

test('an entry that is added again gets back its excluded units, and keeps its index', () => {
  const key = entryKey(album('al1'))
  const exclude = (at: number): PlaylistMutation => ({
    ...{ op: 'excludeUnit', playlistId: AUDIO, entryKey: key },
    ...{ unitId: 'so2', at },
  })
  const { outcomes, items } = run(
    add(album('al1')),
    add(album('al2')),
    exclude(12),
    add(album('al1', { addedAt: 20 })),
    exclude(20),
  )
  expect(outcomes.at(-1)).toBe('no-op')
  expect(items).toEqual([album('al1', { addedAt: 20 }), album('al2')])
})

test('a removal only removes entries that were added before it', () => {
  const remove = (at: number): PlaylistMutation => ({
    ...{ op: 'removeItem', playlistId: AUDIO },
    ...{ entryKey: entryKey(album('al1')), at },
  })
  expect(run(add(album('al1')), remove(11), remove(11)).outcomes).toEqual(['mutated', 'mutated', 'no-op'])
  expect(run(add(album('al1', { addedAt: 30 })), remove(11)).items).toHaveLength(1)
})

test('a playlist accepts its own kind, 100 entries, and each film once', () => {
  expect(
    run(add({ type: 'Movies', id: 'm1', addedAt: 1 }), add({ type: 'Radios', id: 'r', addedAt: 1 })).outcomes,
  ).toEqual(['no-op', 'no-op'])
  const full = Array.from({ length: 101 }, (_, index) => add(album(`al${index}`)))
  const { outcomes, items } = run(...full, add(album('al5', { addedAt: 99 })))
  expect(outcomes.slice(-2)).toEqual(['no-op', 'mutated'])
  expect(items).toHaveLength(100)
  const films = run(
    add({ type: 'Movies', id: 'm1', addedAt: 1 }, 'default:video'),
    add({ type: 'Movies', id: 'm1', all: true, addedAt: 2 }, 'default:video'),
  )
  expect(films.playlists.default?.video?.items).toEqual([{ type: 'Movies', id: 'm1', addedAt: 2 }])
})

test('only custom playlists can be created, renamed and deleted, with at most 20 of each kind', () => {
  const many = Array.from({ length: 21 }, (_, index) => create(`p${index}`))
  expect(run(...many).outcomes.at(-1)).toBe('no-op')
  const others: PlaylistMutation[] = [
    { op: 'rename', playlistId: AUDIO, name: 'x', at: 1 },
    { op: 'delete', playlistId: AUDIO },
    { op: 'merge', playlistId: 'p' } as never,
  ]
  expect(run(...others).outcomes).toEqual(['no-op', 'no-op', 'unsupported'])
})

test.each([
  ['  ', undefined, 'invalid_name'],
  ['x'.repeat(51), undefined, 'invalid_name'],
  [` ${'x'.repeat(50)} `, undefined, undefined],
  ['MY PLAYLIST', undefined, 'duplicate_name'],
  ['road trip ', undefined, 'duplicate_name'],
  ['ROAD TRIP', 'p', undefined],
  ['Films', undefined, undefined],
])('validating the name "%s", with the renamed playlist %s, returns the error %s', (name, renamedId, error) => {
  const { playlists } = run(create('p', 'Road trip'), { ...create('v', 'Films'), kind: 'video' } as PlaylistMutation)
  const check = { name, kind: 'audio' as const, defaultName: 'My playlist', renamedId }
  expect(validatePlaylistName(playlists, check)).toBe(error)
})
