/*
 * Checks that `normalizeContentItem` and the schemas in `SCHEMA_BY_CONTENT_TYPE` agree for each
 * content type. `SAMPLES` holds the members of one type, which are merged with `shared` into the
 * complete items of `samples`. One test normalises these items as they are, and another normalises
 * copies that `damagedCopies` has broken in one place. The remaining tests cover the lookup of
 * schemas by name and the rule that a playlist's items must suit its kind.
 */
import { expect, test } from 'vitest'
import * as z from 'zod/mini'
import { type ContentTypeName, SCHEMA_BY_CONTENT_TYPE } from './contentItem'
import { normalizeContentItem } from './normalizeContentItem'

const placement = { ut_start: '0', ut_end: '0', no_play_on_trial: false }
const stream = { url: 'a.m3u8', allow_downloads: true, expiration_downloads: '0' }
const person = { name: 'Ann Bo', role: 'Captain', image: 'ann.jpg' }
const unit = { _id: 'c1', name: 'One', number: 1, duration: '50', images: {} }
const audioUnit = { _id: 'c1', name: 'One', producer: '', writer: '', duration: '12:30' }
const urls = { standard_url: 'a', ios_tvos: 'b', tizen_webos: 'c' }
const epg = { epg_url_id: '', epg_url_channel: '', epg_import_start_date: '' }
const interactiveTv = {
  ...{ catchuptv_enabled: true, recordings_enabled: true, pausetv_enabled: true, preview_enabled: true },
  alternative_url: '',
}
const program = {
  i: 'p1',
  n: 'News',
  d: '',
  s: 1772870400,
  e: 1772874000,
  m: '',
  r: '',
  l: '',
  p: '12',
  cu: true,
  ge: [],
}
const season = { _id: 'se1', series: 's1', name: 'Season 1', rating: '8', released: 2020, language: '', studio: '' }

const shared = {
  images: { poster: 'p.jpg' },
  genres: [[{ l: 'English', t: 'Drama' }]],
  tags: [{ l: 'English', t: 'Sea' }],
  translations: [{ l: 'English', t: 'About the sea' }],
  provider: { name: 'Studio X' },
  parental: { enabled: false, ratings: [{ iso3: 'NLD', rating: '12' }] },
  releaseschedule: { schedules: [{ start: '1767225600', end: '', country: 'Netherlands', iso3: 'NLD' }] },
  security: {
    ...{ akamai_token: false, flussonic_token: false, legacy_token: false },
    drm: { drm_enabled: false, drm_type: '' },
  },
  ribbons: [
    {
      ...{ type: 'NEWLY_ADDED', duration: 7, timeUnit: 'days', id: 'r1', texts: { English: 'New' } },
      ...{ background_color: '#000', text_color: '#fff', text_bold: true },
      ...{ border_color: '#000', border_radius: 4, border_width: 0 },
    },
  ],
}
const purchasable = {
  payperview: {
    enable: true,
    rule: { access_type: 'day', access_length: '2' },
    currencies: [{ iso3: 'EUR', credits_rented: 3, credits_purchased: 10 }],
  },
}

/**
 * The `Record` type demands a sample for each content type, so a type added to the schemas without
 * one fails the type check.
 */
const SAMPLES: Record<ContentTypeName, object> = {
  Movies: {
    placement,
    ...purchasable,
    actors: [person],
    streams: { movies: { ...stream, thumbnails: '', trailer: '' } },
  },
  Series: {
    ...{ placement, ...purchasable },
    seasons: [{ ...season, actors: [person], images: {}, episodes: [{ ...unit, streams: { series: stream } }] }],
  },
  Shorts: { placement, ...purchasable, streams: { shorts: stream } },
  Verticals: { placement, type: 'series', contentItems: [{ ...unit, streams: { shorts: stream } }] },
  Courses: { ...purchasable, released: 2019, lessons: [{ ...unit, streams: { courses: stream } }] },
  Channels: {
    placement,
    number: 1,
    epg,
    interactivetv: { ...interactiveTv, catchuptv_days: 7 },
    streams: { channels: { urls } },
  },
  Recordings: { placement, number: 1, epg, interactivetv: interactiveTv, streams: { urls }, program },
  Radios: { placement, number: 1, epg, streams: { radios: { urls } } },
  Cams: { placement, number: 1, interactivetv: interactiveTv, streams: { cams: { urls } } },
  Podcasts: { placement, episodes: [{ ...audioUnit, streams: { podcasts: { ...stream, deeplink: '' } } }] },
  Albums: { placement, artist: 'Ann', songs: [{ ...audioUnit, images: null, streams: { albums: { url: 'a.mp3' } } }] },
  Audiobooks: { placement, chapters: [{ ...audioUnit, streams: { audiobooks: stream } }] },
  Games: { placement, game_id: 'g1', game_slug: 'g', game_affiliate: '' },
  RSSFeeds: { url: 'https://example.org/feed', type: 'News' },
  Playlists: { kind: 'songs', items: [{ ...unit, type: 'song', song_id: 'so1', streams: { url: 'a.mp3' } }] },
}

/**
 * A type's own members are spread last and would replace shared ones of the same name.
 */
const samples = (Object.keys(SAMPLES) as ContentTypeName[]).map(type => ({
  type,
  item: { _id: 'x1', _contentType: type, name: 'Harbour', ...shared, ...SAMPLES[type] },
}))

const check = (type: ContentTypeName, item: unknown) => z.safeParse(SCHEMA_BY_CONTENT_TYPE[type], item)

test.each(samples)('an item of type $type is valid', ({ type, item }) => {
  // Comparing the issues, and not just the success, makes a failing run print which members were
  // refused.
  expect(check(type, normalizeContentItem(item, type)).error?.issues).toBeUndefined()
})

// Yields replacements for a value, and copies of it in which one member, at any depth, is replaced.
function* damagedCopies(value: unknown): Generator<unknown> {
  // One replacement for each kind of value, so that a member is tried as null, number, text, list
  // and record. They are yielded at each level, the outermost included. For `{ a: 1 }` that gives
  // 7 replacements of the record and 7 copies with another `a`, 14 values in total.
  yield* [null, 7, 'text', [], {}, [null], { url: null }]
  if (typeof value !== 'object' || value === null) return
  // Only the containers on the way to the broken member are copied, so the sample itself never
  // changes. `Object.entries` gives list indexes as texts, hence the comparison with
  // `String(index)`.
  for (const [key, member] of Object.entries(value))
    for (const broken of damagedCopies(member))
      yield Array.isArray(value)
        ? value.map((old, index) => (String(index) === key ? broken : old))
        : { ...value, [key]: broken }
}

test.each(samples)(
  'the lists, records and texts of $type items have the right type, whatever is broken in them',
  ({ type, item }) => {
    for (const broken of damagedCopies(item)) {
      // Runs before the check below, so values that aren't records are still normalised and must
      // not throw. Their result isn't compared with the schema.
      const result = normalizeContentItem(broken, type)
      if (typeof broken !== 'object' || broken === null || Array.isArray(broken)) continue
      // Keeps just the issues about a text, list or record of the wrong type. Other issues, such
      // as a wrong number, are tolerated, and so is an absent member: the path is followed through
      // the result, and undefined at its end drops the issue. `Object(value)` is needed because
      // `Reflect.get` throws when its target isn't an object.
      const wrong = check(type, result).error?.issues.filter(
        issue =>
          issue.code === 'invalid_type' &&
          ['string', 'array', 'object', 'record'].includes(issue.expected) &&
          issue.path.reduce<unknown>((value, key) => Reflect.get(Object(value), key), result) !== undefined,
      )
      // The damaged item is the failure message, since one test goes through very many copies.
      expect(wrong ?? [], JSON.stringify(broken)).toEqual([])
    }
  },
)

test('only the fifteen content types have a schema', () => {
  expect(Object.keys(SCHEMA_BY_CONTENT_TYPE)).toHaveLength(15)
  // The last two names would find inherited members on an ordinary object. They give undefined
  // here because the lookup object has no prototype.
  for (const name of ['Radio', 'Feeds', 'constructor', '__proto__'])
    expect(Reflect.get(SCHEMA_BY_CONTENT_TYPE, name)).toBeUndefined()
})

test('a playlist of episodes that contains a song is invalid', () => {
  const { item } = samples.find(({ type }) => type === 'Playlists') ?? {}
  const playlist = normalizeContentItem({ ...item }, 'Playlists')
  // `kind` is changed after normalising, so the schema alone has to notice the conflict. The path
  // shows that it blames the item's `type` and not the playlist's `kind`.
  expect(check('Playlists', { ...playlist, kind: 'episodes' }).error?.issues[0]?.path).toEqual(['items', 0, 'type'])
})
