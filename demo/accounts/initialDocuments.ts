// The documents that accounts have before the application writes them.
import { channelItem } from '../catalogue/channelItem'
import { filmItem } from '../catalogue/filmItem'
import { programDetails } from '../catalogue/guide'
import type { RequestContext } from '../catalogue/itemFields'
import { channels, films, series } from '../catalogue/records'

/**
 * Seconds, because `now` and the times derived from it are Unix seconds. Code that needs
 * milliseconds, such as a `Date` or the playlists, multiplies by 1000 itself.
 */
const DAY = 86400

// An empty `language` means that of the application.
const profile = (origin: string, id: string, name: string, avatar: string, settings: object) => ({
  id,
  name,
  avatar: `${origin}/content/art/avatar-${avatar}.svg`,
  locked: false,
  code: '6092',
  parental: { index: 4 },
  language: '',
  audio: '',
  subtitles: '',
  clock: '24 Hour',
  aspectRatio: 'Contain',
  consent: true,
  ...settings,
})

/**
 * Devices of an account differ only in `uuid` and `timestamp`, so the caller has to pass a
 * different `uuid` for each one.
 */
const device = (uuid: string, timestamp: number) => ({
  uuid,
  type: 'tv',
  version: '14',
  city: 'Amsterdam',
  country: 'Netherlands',
  ipaddress: '203.0.113.7',
  logout: false,
  formfactor: 'Television',
  timestamp,
})

/**
 * The id has to exist in `films`, since the `!` only silences the type checker. The end is
 * calculated here from the same two days that `access_length` states, so change them together: a
 * rental that starts at 1,000,000 ends at 1,172,800.
 */
function rental(id: string, start: number, context: RequestContext) {
  const item = filmItem(films.find(film => film.id === id)!, context)
  return {
    content: item,
    content_type: 'Movie',
    transaction_type: 'rental',
    transaction_amount: 3,
    access_type: 'day',
    access_length: 2,
    ppv_rule: { access_type: 'day', access_length: 2 },
    ppv_start: start,
    ppv_end: start + 2 * DAY,
  }
}

/**
 * The settings passed to `profile` replace its defaults key by key, so Ben's profile is locked and
 * has index 2 instead of 4. Of the demo account's two rentals, m19 starts now and is still
 * running, while m20 started nine days ago and ended seven days ago, which gives one current and
 * one expired example.
 */
function allProfiles(user: string, context: RequestContext) {
  const { origin, now } = context
  // The full account gets five devices that were all used just now, living-room-1 to
  // living-room-5. Other accounts get one device, last used ten days ago.
  const lastUsed = user === 'full' ? now : now - 10 * DAY
  const devices = Array.from({ length: user === 'full' ? 5 : 1 }, (_, index) =>
    device(`living-room-${index + 1}`, lastUsed),
  )
  return {
    profiles: [
      profile(origin, 'a1', 'Anna', 'dusk', { affinityOptInAsked: user !== 'undecided' }),
      profile(origin, 'b1', 'Ben', 'forest', { locked: true, parental: { index: 2 }, consent: false }),
      profile(origin, 'k1', 'Kids', 'kids', { parental: { index: 1 }, isKidProfile: true }),
    ],
    devices,
    payperview: user === 'demo' ? { movies: [rental('m19', now, context), rental('m20', now - 9 * DAY, context)] } : {},
  }
}

/**
 * `emptyLists` splits these strings at each single space, so a double space would add a list with
 * an empty name.
 */
const SHARED_KEYS = 'movies series channels radios cams podcasts shorts verticals courses games audiobooks playlists'
const WATCHING_KEYS = `${SHARED_KEYS} albums rssfeeds recordings`
const FAVORITE_KEYS = `${SHARED_KEYS} music feeds apps`

/**
 * Makes a new array for each key on each call, so filling one list can't change another list or
 * another account's document.
 */
const emptyLists = (keys: string) => Object.fromEntries(keys.split(' ').map(key => [key, [] as unknown[]]))

// Watched percentages by film, most recent first.
const WATCHED_FILMS = { m1: 10, m18: 96, m40: 55, m25: 100, m37: 100, m49: 30, m11: 100, m22: 100, m54: 100 }

/**
 * `Object.entries` returns keys such as m1 in the order in which they are written, so the result
 * stays most recent first. Keys that are plain integers would be sorted by number instead.
 */
function watchedFilms() {
  return Object.entries(WATCHED_FILMS).map(([id, percent]) => {
    // Each key of `WATCHED_FILMS` must be the id of a film, or this destructuring throws.
    const { name, minutes } = films.find(film => film.id === id)!
    // Progress is in seconds. A film of 90 minutes at 10 percent gets a duration of 5400 and a
    // position of 540.
    const duration = minutes * 60
    return { _id: id, name, kind: 'scalar', progress: { duration, position: Math.round((duration * percent) / 100) } }
  })
}

/**
 * Unlike a film, a series has its progress in `children`, one entry per episode. The only episode
 * here is half watched: with 2400 seconds, the position is 1200.
 */
function watchedSeries() {
  const { id, name, seconds } = series.find(one => one.id === 's3')!
  const episode = { _id: `${id}-3-4`, childIndex: 3, subChildIndex: 2, duration: seconds, position: seconds / 2 }
  return { _id: id, name, kind: 'children', children: [episode] }
}

/**
 * `index` follows the order of the list in `allProfiles`: a1 is 0, b1 is 1 and k1 is 2. Each call
 * builds a new object, which `annasProfile` and `profileInOldFormat` then take as their base.
 */
const emptyProfile = (id: string, index: number) => ({
  id,
  index,
  migratedV11: true,
  recommendations: [],
  recordings: [],
  reminders: [],
  searches: [],
  favorites: emptyLists(FAVORITE_KEYS),
  watchings: emptyLists(WATCHING_KEYS),
  haveFavorites: [],
  haveWatchlist: [],
  customCategories: [],
})

// Two programmes that were recorded yesterday evening, and one that will be recorded tomorrow evening.
function recordings(context: RequestContext) {
  // `days` counts from today, and the evening starts at 18:00 in the time zone of the server
  // process. `setDate` carries over month ends, so -1 on the first of a month gives the last day
  // of the month before.
  const eveningPrograms = (id: string, days: number) => {
    const start = new Date(context.now * 1000)
    start.setDate(start.getDate() + days)
    start.setHours(18, 0, 0, 0)
    const channel = channelItem(channels.find(one => one.id === id)!, context)
    // `s` is compared in Unix seconds, hence the division by 1000. A programme that began before
    // 18:00 is dropped even if it is still running then. Of `mt`, only `ye` and `ge` are kept.
    return programDetails(id, start, context)!
      .filter(({ s }) => s >= start.getTime() / 1000)
      .map(({ mt: { ye, ge }, ...program }) => ({
        ...channel,
        _contentType: 'Recordings',
        program: { ...program, mt: { ye, ge } },
      }))
  }
  // Cuts the lists only after the filter, so these are the first programmes from 18:00 on, in the
  // order in which `programDetails` returns them.
  return [...eveningPrograms('ch1', -1).slice(0, 2), ...eveningPrograms('ch12', 1).slice(0, 1)]
}

/**
 * Starts from the empty profile and replaces what Anna has used. `favorites` and `watchings` are
 * spread once more, because assigning only the filled lists would remove the empty ones for the
 * other content types.
 */
const annasProfile = (context: RequestContext) => {
  const empty = emptyProfile('a1', 0)
  return {
    ...empty,
    recommendations: [
      { genres: [{ genre: 'Drama', language: 'English' }], count: 8 },
      { genres: [{ genre: 'Romance', language: 'English' }], count: 2 },
    ],
    recordings: recordings(context),
    searches: ['harbour', 'solberg'],
    favorites: {
      ...empty.favorites,
      movies: ['m25', 'm41', 'm3'],
      series: ['s2', 's9'],
      channels: ['ch1', 'ch10', 'ch12'],
    },
    watchings: { ...empty.watchings, movies: watchedFilms(), series: [watchedSeries()] },
    haveFavorites: ['Movies'],
    haveWatchlist: ['Movies'],
    customCategories: [{ name: 'Rainy days', contentType: 'Movies', content: ['m37', 'm54', 'm21'] }],
    playlists: playlists(context),
  }
}

/** Anna's playlists: one with audio, one with videos, and the default ones, of which the one for audio is empty. */
function playlists({ now }: RequestContext) {
  // Milliseconds, unlike most times in these documents: three days ago and one hour ago.
  const [older, newer] = [(now - 3 * DAY) * 1000, (now - 3600) * 1000]
  // Adding the index gives each entry of a list its own time, in the order of the list: four
  // entries get `older` to `older + 3`.
  const entries = (list: object[]) => list.map((entry, index) => ({ ...entry, addedAt: older + index }))
  const customPlaylist = (id: string, name: string, kind: string, updatedAt: number, items: object[]) => ({
    ...{ id, name, kind, items: entries(items), createdAt: older },
    updatedAt,
  })
  return {
    custom: [
      customPlaylist('pl_walk', 'Evening walk', 'audio', newer, [
        { type: 'Albums', id: 'al2', all: true },
        { type: 'Albums', id: 'al5', subId: 'al5-2' },
        { type: 'Podcasts', id: 'po1', all: true },
        { type: 'Audiobooks', id: 'ab2', all: true },
      ]),
      customPlaylist('pl_weekend', 'Weekend', 'video', older, [
        { type: 'Movies', id: 'm3' },
        { type: 'Series', id: 's2', season: 1 },
        { type: 'Movies', id: 'm41' },
        { type: 'Movies', id: 'm8' },
      ]),
    ],
    default: {
      video: { items: entries([{ type: 'Movies', id: 'm25' }]), updatedAt: older },
      audio: { items: [], updatedAt: 0 },
    },
  }
}

// A profile in the format from before `watchings`, which the application has to migrate.
const profileInOldFormat = () => {
  // Takes out the two keys that the old format lacks. The migration marker has to go as well,
  // since this profile must not count as migrated.
  const { migratedV11, watchings, ...rest } = emptyProfile('a1', 0)
  // Moves each film's `progress` to `continue` and drops `kind`, so an entry consists of `_id`,
  // `name` and `continue`. The old profile has films only, no series.
  const movies = watchedFilms().map(({ progress, kind, ...film }) => ({ ...film, continue: progress }))
  return { ...rest, watchlist: { movies } }
}

/** Oldest first. */
const messages = (now: number) => [
  {
    subject: 'Welcome to Velqora',
    content:
      'It’s good to have you with us.\nQuestions? You’ll find answers to the most common ones under “Help”, or just ask the assistant.',
    timestamp: now - 60 * DAY,
    type: 'information',
  },
  {
    subject: 'Take your films with you',
    content: 'Download them to your phone or tablet, and watch them on the train, on the plane or in the garden.',
    timestamp: now - 12 * DAY,
    type: 'information',
  },
]

/**
 * Has no timestamp, because `initialDocument` adds the current time for each request.
 */
const RENEWAL = {
  subject: 'Your subscription renews soon',
  content: 'It renews automatically on the first of next month. You don’t need to do anything.',
  type: 'renewal_reminders',
}

/** `user` is the name of the account's document folder, which only has letters and digits. */
export function initialDocument(user: string, file: string, context: RequestContext): unknown {
  // Comes before the check for the fresh account, so that this account gets the messages too.
  if (file === 'messages.json') {
    const { now } = context
    // The reminder is the newest message, so it goes last to keep the order of the list.
    return user === 'gracing' ? [...messages(now), { ...RENEWAL, timestamp: now }] : messages(now)
  }
  // Apart from its messages, this account has no documents at all, not even the markers below, so
  // this line has to stay above them.
  if (user === 'fresh') return undefined
  // The application saves such a marker to know that a document must exist.
  if (/^profile_known(-[abk]1)?\.json$/.test(file)) return { isThere: true }
  if (file === 'profiles_v2.json') return allProfiles(user, context)
  if (file === 'profile_a1.json') {
    // Only two accounts get Anna's history. Others, such as the full one, have the same three
    // profiles but an empty a1.
    if (user === 'old') return profileInOldFormat()
    return ['demo', 'undecided'].includes(user) ? annasProfile(context) : emptyProfile('a1', 0)
  }
  // The second and third profile are empty for each account that gets this far. Any other file
  // name gives undefined, which means that there is no such document yet.
  if (file === 'profile_b1.json') return emptyProfile('b1', 1)
  return file === 'profile_k1.json' ? emptyProfile('k1', 2) : undefined
}
