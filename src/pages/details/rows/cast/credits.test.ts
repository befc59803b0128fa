import { expect, test } from 'vitest'
import type { DetailsItem } from '../../../../services/details/detailsItem'
import { creditsOf, shortCastText } from './credits'

const people = (...names: string[]) => names.map(name => ({ name }))
const program = { mt: { cr: { ac: people('A'), di: people('D') } } }

test.each<[string, object, string, string[]]>([
  ['Movie', { _contentType: 'Movies', actors: people('A', 'B', 'C', 'D') }, 'A, B, C...', []],
  ['Movie', { _contentType: 'Movies', actors: people('A', '', 'C') }, 'A, C', []],
  ['Short', { _contentType: 'Shorts', actors: people('A') }, '', []],
  ['Seasons', { seasons: [{ actors: people('A') }, { actors: people('B') }] }, 'B', []],
  ['Seasons', { seasons: [{ actors: people('A') }, {}] }, '', []],
  ['Recording', { program }, 'A', ['D']],
  ['Podcast_Episode', {}, 'Guest', []],
])('the cast and directors of a %s are read correctly (%#)', (type, item, cast, directors) => {
  const credits = creditsOf({ type, item: item as DetailsItem, seasonIndex: 1 }, { writer: ' ', guests: ' Guest' })
  expect([shortCastText(credits.starring), credits.directors]).toEqual([cast, directors])
})

test('the full credits of a season without its own cast name that of the series', () => {
  const series: object = { actors: people('All'), seasons: [{ actors: people('A') }, {}] }
  const starring = (seasonIndex: number) =>
    creditsOf({ type: 'Seasons', item: series as DetailsItem, seasonIndex }, null, true).starring
  expect([starring(0), starring(1)]).toEqual([['A'], ['All']])
})
