/*
 * Checks the stored profile formats: which watching entries are valid, how playlist entries are
 * reduced to one target, and how whole documents are read. Parsing must succeed on the shared
 * minimal profile after older forms are converted, while `coerce` must save what it can from a
 * broken one. The tests spread the shared constants into new objects instead of changing them.
 */
import { expect, test } from 'vitest'
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { AllProfilesSchema, ProfileStrippedSchema } from './profiles'
import { EMPTY_PLAYLISTS, normalizeEntryShape, UserPlaylistsSchema } from './userPlaylists'
import { WatchingEntrySchema } from './watchings'

/**
 * The position exceeds the duration, yet entries with it are expected to be valid.
 */
const progress = { position: 60, duration: 50 }
const child = { _id: 'e1', childIndex: 0, ...progress }

test.each<[entry: object, isValid: boolean]>([
  [{ kind: 'scalar', progress }, true],
  [{ kind: 'scalar' }, false],
  [{ kind: 'none' }, true],
  [{ kind: 'none', progress }, false],
  [{ kind: 'children', children: [] }, true],
  [{ kind: 'children', children: [child, { ...child, subChildIndex: 1 }] }, true],
  [{ kind: 'programs', programs: [child] }, false],
  [{ kind: 'other' }, false],
])('the watching entry %j is valid: %s', (entry, isValid) => {
  expect(z.safeParse(WatchingEntrySchema, { _id: 'x', ...entry }).success).toBe(isValid)
})

// Season 0 counts as a season, because only null and undefined are unset, so `all` is dropped and
// `excluded` stays. A `subId` outranks everything and removes all three other keys.
test.each([
  [{ type: 'Series' }, { type: 'Series', all: true }],
  [{ type: 'Movies', all: false }, { type: 'Movies' }],
  [
    { type: 'Series', season: 0, all: true, excluded: ['e1'] },
    { type: 'Series', season: 0, excluded: ['e1'] },
  ],
  [
    { type: 'Series', subId: 'e1', season: 0, all: true, excluded: [] },
    { type: 'Series', subId: 'e1' },
  ],
  [null, null],
])('playlist entry %j becomes %j', (entry, clean) => {
  expect(normalizeEntryShape(entry)).toEqual(clean)
})

/**
 * Holds each required list of the favourites. `playlists` is left out because the schema supplies
 * it.
 */
const favorites = Object.fromEntries(
  [
    'channels',
    'radios',
    'cams',
    'movies',
    'series',
    'courses',
    'podcasts',
    'music',
    'shorts',
    'verticals',
    'games',
    'apps',
    'feeds',
    'audiobooks',
  ].map(key => [key, [] as unknown[]]),
)
const data = {
  ...{ id: 'a1', index: 0, recommendations: [], recordings: [], reminders: [], watchings: {} },
  ...{ favorites, haveWatchlist: [], haveFavorites: [], customCategories: [] },
}

test("a profile's data gets its missing lists, and older forms are converted", () => {
  // With both spellings present, the newer key's 2 wins and `addedat` is deleted; the strict item
  // schema would reject it otherwise.
  const item = { type: 'Albums', id: 'al1', addedat: 1, addedAt: 2 }
  const slot = { items: [], updatedat: 3 }
  const parsed = z.parse(ProfileStrippedSchema, {
    ...data,
    favorites: { ...favorites, movies: ['m1', { _id: 'm2', name: 'Two', image: 'a.jpg', parental: { rating: '12' } }] },
    playlists: { default: { video: slot, audio: { ...slot, items: [item] } } },
  })
  expect(parsed).toMatchObject({ searches: [], watchings: { movies: [], playlists: [] } })
  // The plain id fails the stored item's schema and matches the union's text alternative.
  expect(parsed.favorites.movies).toMatchObject([
    'm1',
    { images: { poster: 'a.jpg', logo: 'a.jpg' }, parental: { ratings: [] } },
  ])
  expect(parsed.playlists).toEqual({
    custom: [],
    default: {
      video: { items: [], updatedAt: 3 },
      audio: { items: [{ type: 'Albums', id: 'al1', all: true, addedAt: 2 }], updatedAt: 3 },
    },
  })
})

test('an invalid document keeps all readable values', () => {
  const broken = {
    ...data,
    favorites: {
      movies: ['m1', 5, null, { _id: 'm2', image: 'a.jpg' }, { _id: 'm3', name: 'Whole', image: 'b.jpg' }],
      series: null,
    },
    playlists: { custom: [{ name: 'Road', items: [{ type: 'Movies', id: 'm1', addedat: 1 }, 7] }] },
    watchings: {
      movies: [{ _id: 'm1', kind: 'scalar', images: null, progress }],
      series: [{ _id: 's1', kind: 'children', children: [{ _id: 'e1' }, 7] }],
    },
    recordings: [{ _id: 'ch1', program: { i: 'p1' }, images: { logo: 'a.png', square: 7 } }],
    later: true,
  }
  // `toMatchObject` allows extra keys in objects but compares the length of lists, so null and 7
  // must really be gone. The number 5 survives as text, since a favourite may be an id. Items
  // lacking required keys, such as `m2` without a name, are kept.
  expect(coerce(ProfileStrippedSchema, broken)).toMatchObject({
    favorites: {
      movies: ['m1', '5', { _id: 'm2', images: { poster: 'a.jpg' } }, { _id: 'm3', images: { poster: 'b.jpg' } }],
    },
    playlists: { custom: [{ name: 'Road', items: [{ type: 'Movies', id: 'm1', addedAt: 1 }] }] },
    watchings: {
      movies: [{ _id: 'm1', kind: 'scalar', progress }],
      series: [{ _id: 's1', kind: 'children', children: [{ _id: 'e1' }] }],
    },
    recordings: [{ _id: 'ch1', program: { i: 'p1' }, images: { logo: 'a.png', square: '7' } }],
    later: true,
  })
  for (const value of [null, 7, [], { profiles: [null, { parental: 4 }], devices: {} }])
    expect(() => coerce(AllProfilesSchema, value)).not.toThrow()
})

test('each new playlists record is a separate object', () => {
  // A shared constant would carry this entry into the next call's result.
  EMPTY_PLAYLISTS().custom.push({} as never)
  expect(EMPTY_PLAYLISTS().custom).toEqual([])
  expect(z.safeParse(UserPlaylistsSchema, EMPTY_PLAYLISTS()).success).toBe(true)
})
