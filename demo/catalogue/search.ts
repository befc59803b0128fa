// Free search over films, series and the people in them.
import { pictureAddress, portraitOf } from './pictures'
import { films, peopleOf, series } from './records'
import { countriesOf, type Folder, SHELVES } from './shelves'
import { type Occasion, titleParts } from './titleParts'

type Produced = (typeof films | typeof series)[number]

const CALLERS_COUNTRY = 'NL'

const unaccented = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

/** Each part of the query must stand somewhere in the text. */
const matches = (query: string, text: string) =>
  unaccented(query)
    .split(/\s+/)
    .every(part => unaccented(text).includes(part))

const isOffered = ({ bundle = '' }: Produced) => {
  const countries = countriesOf(bundle)
  return countries.length === 0 || countries.includes(CALLERS_COUNTRY)
}

function hitOf(record: Produced, folder: Folder, { origin, now }: Occasion) {
  const { parental, releaseschedule } = titleParts(record, now)
  return {
    id: record.id,
    title: record.name,
    thumb: pictureAddress(origin, folder, `${record.id}-poster.jpg`),
    parental,
    releaseSchedule: releaseschedule,
    provider: record.provider ?? record.studio,
    cast: peopleOf(record),
  }
}

export function search(query: string, occasion: Occasion) {
  if (query.trim() === '') return {}
  const titles = (folder: 'movies' | 'series') => {
    const records: Produced[] = SHELVES[folder].records.filter(isOffered)
    const byName = records.filter(({ name }) => matches(query, name))
    const byPeople = records.filter(record => peopleOf(record).some(name => matches(query, name)))
    return { hits: [...new Set([...byName, ...byPeople])].map(record => hitOf(record, folder, occasion)) }
  }
  const people = [...new Set([...films, ...series].flatMap(peopleOf))].filter(name => matches(query, name))
  return {
    movie: titles('movies'),
    series: titles('series'),
    actor: {
      hits: people.map(name => ({
        id: portraitOf(name).replace('.jpg', ''),
        title: name,
        thumb: pictureAddress(occasion.origin, 'actors', portraitOf(name)),
      })),
    },
  }
}
