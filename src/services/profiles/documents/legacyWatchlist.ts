// Converts the legacy `watchlist`, whose format depends on the content type, to `watchings`.
import { emptyLists, WATCHING_KEYS } from '../../../base/schemas/profiles'
import { asText, isPlainObject, type PlainObject, recordsOf } from '../../../base/schemas/values'

type Migration = (entry: PlainObject) => object

const recordOf = (value: unknown) => (isPlainObject(value) ? value : {})
const text = (value: unknown) => asText(value) ?? ''
const number = (value: unknown) => Number(value) || 0
const progressOf = (value: unknown) => {
  const { duration, position } = recordOf(value)
  return { duration: number(duration), position: number(position) }
}

const scalar: Migration = entry => ({ kind: 'scalar', progress: progressOf(entry.continue) })
const none: Migration = () => ({ kind: 'none' })

const programs: Migration = entry => ({
  kind: 'programs',
  programs: Object.entries(recordOf(entry.continue)).map(([_id, program]) => {
    const { n, s, e, d, r, l, m } = recordOf(program)
    const texts = { d: text(d), r: text(r), l: text(l), m: text(m) }
    return { _id, n: text(n), s: number(s), e: number(e), ...texts, ...progressOf(program) }
  }),
})

const children = (list: unknown, shared: object = {}, idOf = (child: PlainObject) => child._id) => ({
  kind: 'children',
  children: recordsOf(list).map((child, childIndex) => ({
    _id: text(idOf(child)),
    childIndex,
    ...shared,
    ...progressOf(child),
  })),
})

const episodes: Migration = entry => {
  const watched = recordOf(entry.continue)
  return children(watched.episodes, { subChildIndex: number(watched.season_index) })
}

const MIGRATIONS: [legacyKey: string, key: string, migrate: Migration][] = [
  ['movies', 'movies', scalar],
  ['shorts', 'shorts', scalar],
  ['games', 'games', scalar],
  ['recordings', 'recordings', scalar],
  ['radios', 'radios', none],
  ['cams', 'cams', none],
  ['channels', 'channels', programs],
  ['series', 'series', episodes],
  ['music', 'albums', entry => children(recordOf(entry.continue).songs)],
  ['podcasts', 'podcasts', entry => children(entry.episodes)],
  ['courses', 'courses', entry => children(recordOf(entry.continue).lessons)],
  ['audiobooks', 'audiobooks', entry => children(entry.continue)],
  ['feeds', 'rssfeeds', entry => children(entry.continue, {}, child => child.uid ?? child._id)],
]

export function migrateWatchlist(source: PlainObject): Record<string, object[]> {
  const watchings: Record<string, object[]> = emptyLists(WATCHING_KEYS)
  for (const [legacyKey, key, migrate] of MIGRATIONS) {
    watchings[key] = recordsOf(source[legacyKey]).map(entry => {
      const shown = ['name', 'images', 'parental'].filter(field => field in entry).map(field => [field, entry[field]])
      return { _id: entry._id, ...Object.fromEntries(shown), ...migrate(entry) }
    })
  }
  return watchings
}
