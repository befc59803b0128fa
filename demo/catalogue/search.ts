// Free search over all titles that aren't live, their songs, and the people in them.

import { countriesOf, FOLDER_DEFINITIONS, FOLDERS, type Folder } from './folders'
import { pictureAddress, portraitOf } from './pictures'
import { audio, type CollectionRecord, films, peopleOf, series, type TitleRecord } from './records'
import { type RequestContext, titleParts } from './titleParts'

const CALLERS_COUNTRY = 'NL'

/** What the answer calls the titles of a folder, and the shape of their pictures. Live ones are found by the caller. */
const KINDS: Record<string, [key: string, shape: string]> = {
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

type Found = Partial<TitleRecord> & Partial<(typeof films)[number]> & Partial<CollectionRecord>

const unaccented = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** Each part of the query must stand somewhere in the text. */
const matches = (query: string, text: string) =>
  unaccented(query)
    .split(/\s+/)
    .every(part => unaccented(text).includes(part))

const isOffered = ({ bundle = '' }: TitleRecord) => {
  const countries = countriesOf(bundle)
  return countries.length === 0 || countries.includes(CALLERS_COUNTRY)
}

/** Cast and director, or the artist, the host or the author. */
const namesIn = (record: Found) => (record.by ? [record.by] : peopleOf(record))

function titles(folder: Folder, query: string, { origin, now }: RequestContext) {
  const [, shape] = KINDS[folder]!
  const records = FOLDER_DEFINITIONS[folder].records.filter(isOffered)
  const byName = records.filter(({ name }) => matches(query, name))
  const byPeople = records.filter(record => namesIn(record).some(name => matches(query, name)))
  const hits = [...new Set([...byName, ...byPeople])].map(record => {
    const { parental, releaseschedule } = titleParts(record, now)
    const { provider, studio }: Found = record
    return {
      id: record.id,
      title: record.name,
      thumb: pictureAddress(origin, folder, `${record.id}-${shape}.jpg`),
      parental,
      releaseSchedule: releaseschedule,
      provider: provider ?? studio,
      cast: namesIn(record),
    }
  })
  return { hits }
}

const songs = (query: string, { origin }: RequestContext) => ({
  hits: audio.albums.flatMap(({ id, name: albumName, by, units }) =>
    units.flatMap(([title], index) =>
      matches(query, title) || matches(query, by)
        ? {
            id: `${id}-${index + 1}`,
            title,
            albumId: id,
            albumName,
            trackNumber: index + 1,
            cast: [by],
            thumb: pictureAddress(origin, 'albums', `${id}-square.jpg`),
          }
        : [],
    ),
  ),
})

const people = (all: string[], query: string, { origin }: RequestContext) => ({
  hits: [...new Set(all)]
    .filter(name => matches(query, name))
    .map(name => ({
      id: portraitOf(name).replace('.jpg', ''),
      title: name,
      thumb: pictureAddress(origin, 'actors', portraitOf(name)),
    })),
})

export function search(
  query: string,
  occasion: RequestContext,
): Record<string, { hits: { id: string; title: string }[] }> {
  if (query.trim() === '') return {}
  const kinds = FOLDERS.filter(folder => folder in KINDS)
  const makers = (records: CollectionRecord[]) => people(records.flatMap(namesIn), query, occasion)
  return {
    ...Object.fromEntries(kinds.map(folder => [KINDS[folder]![0], titles(folder, query, occasion)])),
    song: songs(query, occasion),
    actor: people([...films, ...series].flatMap(peopleOf), query, occasion),
    artist: makers(audio.albums),
    host: makers(audio.podcasts),
    author: makers(audio.audiobooks),
  }
}
