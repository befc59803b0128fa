// Searches for titles, songs and people.

import { countriesOf, FOLDER_DEFINITIONS, FOLDERS, type Folder } from './folders'
import { imageAddress, portraitFileOf } from './images'
import { type RequestContext, titleFields } from './itemFields'
import { audio, type CollectionRecord, films, peopleOf, series, type TitleRecord } from './records'

/**
 * Compared with the countries of a title's bundle in `isOffered`.
 */
const VIEWER_COUNTRY = 'NL'

/**
 * The response's key for each folder, and the image variant of its titles. Live titles are missing, because the
 * application searches these itself.
 */
const SEARCHED_FOLDERS: Record<string, [key: string, shape: string]> = {
  movies: ['movie', 'poster'],
  series: ['series', 'poster'],
  albums: ['album', 'square'],
  podcasts: ['podcast', 'square'],
  audiobooks: ['audiobook', 'poster'],
  shorts: ['short', 'widescreen'],
  verticals: ['vertical', 'poster'],
  courses: ['course', 'widescreen'],
  games: ['game', 'poster'],
  rssfeeds: ['rssfeed', 'widescreen'],
}

/**
 * All fields are optional, so that one piece of code can read `by`, `provider` or `studio` from a
 * record of whichever type and get undefined where it has none.
 */
type AnyRecord = Partial<TitleRecord> & Partial<(typeof films)[number]> & Partial<CollectionRecord>

/**
 * NFD splits an accented letter into the letter and its mark, and the marks are then removed, so
 * "Müller" becomes "muller". Query and text must both pass through here to be comparable.
 */
const unaccented = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** Whether the text contains every word of the query. */
const matchesQuery = (query: string, text: string) =>
  unaccented(query)
    .split(/\s+/)
    .every(part => unaccented(text).includes(part))

/**
 * An empty list of countries means no restriction.
 */
const isOffered = ({ bundle = '' }: TitleRecord) => {
  const countries = countriesOf(bundle)
  return countries.length === 0 || countries.includes(VIEWER_COUNTRY)
}

/** The cast and the director, or the name in `by`. */
const namesIn = (record: AnyRecord) => (record.by ? [record.by] : peopleOf(record))

/**
 * Titles found by name come before those found only by a person. The set compares records by
 * identity, so a title found both ways appears once, at its earlier place.
 */
function searchTitles(folder: Folder, query: string, { origin, now }: RequestContext) {
  // The assertion holds because `search` passes only folders that have an entry in
  // `SEARCHED_FOLDERS`.
  const [, variant] = SEARCHED_FOLDERS[folder]!
  const records = FOLDER_DEFINITIONS[folder].records.filter(isOffered)
  // All words must occur in the same text. A query with one word from the title and one from an
  // actor's name finds nothing.
  const byName = records.filter(({ name }) => matchesQuery(query, name))
  const byPeople = records.filter(record => namesIn(record).some(name => matchesQuery(query, name)))
  const hits = [...new Set([...byName, ...byPeople])].map(record => {
    // Reuses the item's fields, so that the lock, age rating and release window agree with the
    // details. The response spells the last one `releaseSchedule`.
    const { parental, releaseschedule } = titleFields(record, now)
    // The wider type allows reading both fields from any folder's record. The studio stands in if
    // there is no provider.
    const { provider, studio }: AnyRecord = record
    return {
      id: record.id,
      title: record.name,
      thumb: imageAddress(origin, folder, `${record.id}-${variant}.jpg`),
      parental,
      releaseSchedule: releaseschedule,
      provider: provider ?? studio,
      cast: namesIn(record),
    }
  })
  return { hits }
}

/**
 * A match on the artist returns all songs of the album, a match on a title just that song. Ids
 * count from 1, so the second song of the album "tides" is "tides-2".
 */
const searchSongs = (query: string, { origin }: RequestContext) => ({
  hits: audio.albums.flatMap(({ id, name: albumName, by, units }) =>
    units.flatMap(([title], index) =>
      matchesQuery(query, title) || matchesQuery(query, by)
        ? {
            id: `${id}-${index + 1}`,
            title,
            albumId: id,
            albumName,
            trackNumber: index + 1,
            cast: [by],
            thumb: imageAddress(origin, 'albums', `${id}-square.jpg`),
          }
        : [],
    ),
  ),
})

/**
 * The set merges people who occur in several records, so that each name gives one hit. The id is
 * the name of the portrait file without its extension.
 */
const searchPeople = (all: string[], query: string, { origin }: RequestContext) => ({
  hits: [...new Set(all)]
    .filter(name => matchesQuery(query, name))
    .map(name => ({
      id: portraitFileOf(name).replace('.jpg', ''),
      title: name,
      thumb: imageAddress(origin, 'actors', portraitFileOf(name)),
    })),
})

export function search(
  query: string,
  context: RequestContext,
): Record<string, { hits: { id: string; title: string }[] }> {
  // A blank query would otherwise match everything, because it splits into empty parts and every
  // text contains those.
  if (query.trim() === '') return {}
  const searchedFolders = FOLDERS.filter(folder => folder in SEARCHED_FOLDERS)
  // For these collections `namesIn` gives the name in `by`, so artists, hosts and authors share
  // one search.
  const searchCreators = (records: CollectionRecord[]) => searchPeople(records.flatMap(namesIn), query, context)
  return {
    ...Object.fromEntries(
      searchedFolders.map(folder => [SEARCHED_FOLDERS[folder]![0], searchTitles(folder, query, context)]),
    ),
    song: searchSongs(query, context),
    actor: searchPeople([...films, ...series].flatMap(peopleOf), query, context),
    artist: searchCreators(audio.albums),
    host: searchCreators(audio.podcasts),
    author: searchCreators(audio.audiobooks),
  }
}
