/*
 * Checks `normalizeContentItem` with small raw items, mostly through a table with one rule per
 * row. Each row's raw fields are merged into a minimal item, and the result has to equal that item
 * with the defaults and the row's normalised fields on top. The same test body checks that the
 * input stays unchanged and that a second pass changes nothing, so a new row is tested for both as
 * well. The other tests cover prices, unknown keys of reels, values that aren't items, and keys
 * with a special meaning in JavaScript.
 */
import { expect, test } from 'vitest'
import type { ContentTypeName } from './contentItem'
import { normalizeContentItem } from './normalizeContentItem'

/**
 * What an item without `parental` and `payperview` receives. Rows that don't concern these fields
 * needn't mention them.
 */
const free = { parental: { enabled: false, ratings: [] }, payperview: { enable: false } }
/**
 * Appears in raw and in expected values. If the code changed this object in place, both sides
 * would change together, and it is the comparison with `before` that would notice.
 */
const stream = { url: 'a.m3u8' }
/**
 * The form that the older keys `name` and `description`, or `language` and `genre`, are converted
 * to.
 */
const pair = { l: 'English', t: 'Sea' }

// Rows leave out required fields such as `name`, because coercing doesn't fill them in. Two rows
// show an order of precedence. With two trailers, `moveTrailers` finds "a" already in the stream
// block, so "b" from outside is dropped. With missing images, the series has its `widescreen`
// deleted and then set to the square "s.jpg", while the season has no square image and stays
// without one.
test.each<[rule: string, type: ContentTypeName, raw: object, normalised: object]>([
  ['the stream block of the content type', 'Movies', { streams: { movies: stream, series: {} } }, { streams: stream }],
  ['streams without blocks', 'Movies', { streams: { _id: '1', is_atsc: true, ...stream } }, { streams: stream }],
  [
    'ids of live stream URLs',
    'Cams',
    { streams: { cams: { urls: { _id: '1', standard_url: 'a' } } } },
    { streams: { urls: { standard_url: 'a' } } },
  ],
  [
    'trailer beside the streams',
    'Movies',
    { trailer: 'b', streams: { movies: stream } },
    { streams: { ...stream, trailer: 'b' } },
  ],
  ['two trailers', 'Movies', { trailer: 'b', streams: { movies: { trailer: 'a' } } }, { streams: { trailer: 'a' } }],
  [
    'streams of songs',
    'Albums',
    { songs: [{ _id: 's', streams: { albums: stream } }] },
    { songs: [{ _id: 's', streams: stream }] },
  ],
  [
    'streams of episodes without trailers, and the year of a season',
    'Series',
    { seasons: [{ _id: 's', released: 2019, episodes: [{ streams: { series: { ...stream, trailer: 'b' } } }, 7] }] },
    { seasons: [{ _id: 's', released: '2019', episodes: [{ streams: stream }] }] },
  ],
  [
    'a year, length or rating of 0',
    'Series',
    { runtime: 0, seasons: [{ _id: 's', released: 0, rating: 0, number: 0 }] },
    { seasons: [{ _id: 's', number: 0 }] },
  ],
  [
    'metadata of the editing system at every depth',
    'Movies',
    { __v: 1, actors: [{ name: 'Ann', createdAt: '' }] },
    { actors: [{ name: 'Ann' }] },
  ],
  ['a rating in the older form', 'Movies', { parental: { rating: '16' } }, { parental: { ratings: [] } }],
  [
    'rating written as a number, lock written as text',
    'Movies',
    { parental: { enabled: 'true', ratings: [{ _id: '1', iso3: 'NLD', rating: 16 }, null, { iso3: 'NLD' }] } },
    { parental: { enabled: true, ratings: [{ iso3: 'NLD', rating: '16' }] } },
  ],
  [
    'price',
    'Movies',
    { payperview: { enable: 'false', rule: { access_length: ' 30 ', more: 1 } } },
    { payperview: { enable: false, rule: { access_length: 30, more: 1 } } },
  ],
  ['no provider', 'Movies', { provider: 'No Provider' }, {}],
  ['no provider in a record', 'Movies', { provider: { name: 'None' } }, {}],
  ['provider as text', 'Movies', { provider: 'Studio X' }, { provider: { name: 'Studio X' } }],
  [
    'tags in groups, tags in the older form',
    'Movies',
    { tags: [{ l: 'x', t: 'x', tag: [pair, { l: 'English' }] }, { name: 'English', description: '' }, 'sea'] },
    { tags: [pair, { l: 'English', t: '' }] },
  ],
  [
    'genres',
    'Movies',
    {
      genres: [
        [pair],
        {
          t: [],
          translated: [
            { language: 'English', genre: 'Sea' },
            { l: '', t: 'Sea' },
          ],
        },
        'Drama',
      ],
    },
    { genres: [[pair], [pair], []] },
  ],
  [
    'texts by language at every depth',
    'Courses',
    { lessons: [{ _id: 'l', translations: [{ name: 'English', description: 'Sea' }, null] }] },
    { lessons: [{ _id: 'l', translations: [pair] }] },
  ],
  [
    'text tracks',
    'Movies',
    { subtitles: 'old', streams: { external_subtitles: [{ iso2: '' }, { iso2: 'en', url: 'a' }, null] } },
    { streams: { external_subtitles: [{ iso2: 'en', url: 'a' }] } },
  ],
  [
    'release windows under either key',
    'Movies',
    { releaseschedule: { schedules: [] }, releaseschedules: { schedules: [{ _id: '1', start: 5 }] } },
    { releaseschedule: { schedules: [{ start: '5' }] }, releaseschedules: { schedules: [{ _id: '1', start: '5' }] } },
  ],
  [
    'invalid release windows of seasons, and invalid skip markers',
    'Series',
    {
      seasons: [
        {
          ...{ _id: 's', releaseschedule: { schedules: [null, { start: 5 }] }, releaseschedules: { schedules: '' } },
          episodes: [{ streams: { series: { skip: [{ end_seconds: 5, translations: '' }] } } }],
        },
      ],
    },
    {
      seasons: [
        {
          ...{ _id: 's', releaseschedule: { schedules: [{ start: '5' }] }, releaseschedules: {} },
          episodes: [{ streams: { skip: [{ end_seconds: 5 }] } }],
        },
      ],
    },
  ],
  [
    'images that are marked as missing',
    'Series',
    {
      images: { widescreen: 'file://null', poster: 'file://null', logo: 'file://null', square: 's.jpg' },
      seasons: [{ _id: 's', images: { widescreen: 'file://null', background: 'b.jpg' } }],
    },
    {
      images: { widescreen: 's.jpg', square: 's.jpg' },
      seasons: [{ _id: 's', images: { background: 'b.jpg' } }],
    },
  ],
  ['ribbon', 'Movies', { ribbons: [{ type: 'FREE_TEXT', timeUnit: 'days' }] }, { ribbons: [{ type: 'FREE_TEXT' }] }],
  ['unlisted keys', 'Movies', { mood: { dark: true } }, { mood: { dark: true } }],
  [
    'lists, records and texts of the wrong type',
    'Movies',
    { name: 7, images: 'a.jpg', actors: null, genres: 'Drama', rating: null, streams: [], translations: {} },
    { name: '7', rating: null },
  ],
])('normalises %s (%s)', (_, type, raw, normalised) => {
  const item = { _id: 'x', _contentType: type, ...raw }
  // Has to be a deep copy: a shallow one would share the nested streams and seasons with `item`,
  // and hide a change made inside them.
  const before = structuredClone(item)
  const result = normalizeContentItem(item, type)
  // `normalised` is spread last and replaces whole fields. A row that expects `parental: {
  // ratings: [] }` therefore requires that `enabled` is absent, not false.
  expect(result).toEqual({ _id: 'x', _contentType: type, ...free, ...normalised })
  expect(item).toEqual(before)
  // Each rule has to accept its own output, such as streams that no longer have blocks or a
  // provider that is already a record.
  expect(normalizeContentItem(result, type)).toEqual(result)
})

test("types that can't be bought have no `payperview`", () => {
  // `payperview` is left out of the first copy and not added again for this type, so even an
  // enabled price disappears instead of becoming `{ enable: false }`.
  expect(normalizeContentItem({ payperview: { enable: true } }, 'Games')).not.toHaveProperty('payperview')
})

test('a vertical reel only keeps known keys', () => {
  // Has every field that the schema requires, because unknown keys are only removed if the parse
  // succeeds. Without `placement`, for example, `streams` would remain in the result.
  const raw = {
    ...{ _id: 'v', _contentType: 'Verticals', name: 'Reel', images: {}, streams: {} },
    placement: { ut_start: '0', ut_end: '0', no_play_on_trial: false },
    contentItems: [
      {
        _id: 'r',
        number: 1,
        name: 'One',
        streams: { shorts: { ...stream, allow_downloads: true, expiration_downloads: '0' } },
      },
    ],
  }
  const reel = normalizeContentItem(raw, 'Verticals')
  expect(reel).not.toHaveProperty('streams')
  // The raw URL is inside a `shorts` block, so finding it directly in `streams` shows that the
  // block was unwrapped.
  expect(reel.contentItems?.[0]?.streams?.url).toBe('a.m3u8')
})

test.each([null, undefined, 7, 'text', [{ _id: 'x' }]])("%o isn't an item and is returned unchanged", value => {
  // `toBe` compares identity, so the list has to come back as the same object, not as an equal
  // copy.
  expect(normalizeContentItem(value, 'Movies')).toBe(value)
})

test('"constructor" and "__proto__" in an item are neither types nor prototypes', () => {
  // `JSON.parse` creates "__proto__" as an ordinary own key, whereas an object literal would set
  // the prototype. `Object.keys` therefore lists it, and the copy has to skip it.
  const raw = JSON.parse('{"_id":"constructor","__proto__":{"upsell":true},"texts":{"__proto__":{"a":1}}}')
  // The structures are in a `Map`, which finds nothing for "constructor"; a plain object would
  // return its inherited function.
  const item = normalizeContentItem(raw, 'constructor')
  expect(item).toHaveProperty('_id', 'constructor')
  // Had "__proto__" been assigned to the copy, `upsell` would be readable on the item through its
  // new prototype.
  expect(item).not.toHaveProperty('upsell')
})
