import { expect, test } from 'vitest'
import { coerceProfileData } from './normalize'

const played = { duration: 100, position: 40 }
const child = (_id: string, childIndex: number, more = {}) => ({ _id, childIndex, duration: 0, position: 0, ...more })

test.each<[string, object, string, object]>([
  ['movies', { name: 'One', continue: played }, 'movies', { name: 'One', kind: 'scalar', progress: played }],
  ['games', {}, 'games', { kind: 'scalar', progress: { duration: 0, position: 0 } }],
  ['radios', { continue: played }, 'radios', { kind: 'none' }],
  [
    'channels',
    { continue: { p1: { n: 'News', s: 5 } } },
    'channels',
    {
      kind: 'programs',
      programs: [{ _id: 'p1', n: 'News', s: 5, e: 0, d: '', r: '', l: '', m: '', duration: 0, position: 0 }],
    },
  ],
  [
    'series',
    { continue: { season_index: 2, episodes: [{ _id: 'e1', ...played }, 'text', { _id: 7 }] } },
    'series',
    {
      kind: 'children',
      children: [child('e1', 0, { subChildIndex: 2, ...played }), child('7', 1, { subChildIndex: 2 })],
    },
  ],
  ['music', { continue: { songs: [{ _id: 's' }] } }, 'albums', { kind: 'children', children: [child('s', 0)] }],
  ['podcasts', { episodes: [{ _id: 'e' }] }, 'podcasts', { kind: 'children', children: [child('e', 0)] }],
  ['feeds', { continue: [{ _id: 'x', uid: 'u' }] }, 'rssfeeds', { kind: 'children', children: [child('u', 0)] }],
])('the legacy watchlist of %s is migrated', (legacyKey, entry, key, migrated) => {
  const document = coerceProfileData({ watchlist: { [legacyKey]: [null, { _id: 'i1', ...entry }] } }, 'a')
  expect(document.watchings).toHaveProperty(key, [{ _id: 'i1', ...migrated }])
  expect(document.watchlist?.[legacyKey]).toEqual([])
  expect(coerceProfileData(structuredClone(document), 'a')).toEqual(document)
})

test('keys in another case, legacy recordings and lists of the wrong type are corrected', () => {
  const stored = {
    migratedv11: true,
    HaveFavorites: ['old'],
    haveFavorites: ['Movies'],
    havewatchlist: ['Series'],
    watchlist: { movies: [{ _id: 'not migrated again' }] },
    watchings: { series: [{ _id: 's', kind: 'children', children: [{ _id: 'e', childindex: 3 }] }], movies: {} },
    recordings: [{ channel: { id: 'ch1', name: 'One' }, program: { i: 'p1' } }],
    reminders: 'none',
    playlists: { default: { video: { updatedAt: 'never' } } },
  }
  const document = coerceProfileData(stored, 'a')
  expect(document).toMatchObject({
    haveFavorites: ['Movies'],
    haveWatchlist: ['Series'],
    watchings: { movies: [], series: [{ children: [{ childIndex: 3 }] }] },
    recordings: [{ _id: 'ch1', name: 'One', program: { i: 'p1' }, _contentType: 'Recordings' }],
    reminders: [],
    playlists: { custom: [], default: { video: { items: [], updatedAt: 0 }, audio: { items: [] } } },
  })
  expect(document).not.toHaveProperty('HaveFavorites')
})

test("settings in a profile's data are ignored", () => {
  const document = coerceProfileData(
    {
      aspectratio: 'Cover',
      parental: { index: 4 },
      captions: true,
      isKidProfile: false,
      searches: ['sea'],
      favorites: {},
    },
    'a',
  )
  expect(document).toMatchObject({ id: 'a', searches: ['sea'] })
  for (const setting of ['aspectRatio', 'parental', 'captions', 'isKidProfile'])
    expect(document).not.toHaveProperty(setting)
})
