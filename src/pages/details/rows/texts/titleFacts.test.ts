import { expect, test, vi } from 'vitest'
import type { DetailsItem } from '../../../../services/details/detailsItem'
import { titleFacts } from './titleFacts'

vi.mock('../../../../base/app/texts/texts', () => ({ getTranslation: (key: string) => key }))

const texts = (t: string) => [{ l: 'Deutsch', t }]
const byCountry = { ratings: [{ iso3: 'NLD', rating: '12' }] }
const seasons = [
  { released: '2020', translations: texts('First') },
  { released: null, translations: texts('Second') },
]
const program = { n: 'News', d: 'Of the day', p: '6' }
const factsOf = (type: string, item: object, seasonIndex?: number) =>
  titleFacts(
    { type, item: item as DetailsItem, seasonIndex },
    { language: 'English', country: 'NLD', episodeDuration: 3900 },
  )

test.each<[string, object, string]>([
  ['Movie', { genres: ['A', '', 'C', 'D'], released: '2021', runtime: '95' }, 'movie|A|C|2021|1h 35m'],
  ['Movie', { runtime: '45', parental: { ...byCountry, rating: '16' } }, 'movie|0h 45m|*16'],
  ['Movie', { runtime: 'long', parental: byCountry }, 'movie|*12'],
  ['Seasons', { released: '1999', seasons }, 'series|2020'],
  ['Recording', { program }, '*6'],
  ['Program', { program, parental: byCountry }, '*12'],
  ['Podcast_Episode', {}, 'podcast|1h 5m'],
])('the facts of a %s are complete and in order (%#)', (type, item, expected) => {
  const { facts } = factsOf(type, item)
  expect(facts.map(({ label, isBadge }) => (isBadge ? `*${label}` : label)).join('|')).toBe(expected)
})

test("the description is that of the shown season or programme, in any language if the viewer's has none", () => {
  const series = { name: 'Beans', translations: texts('All'), seasons }
  expect(factsOf('Seasons', series, 1)).toMatchObject({ title: 'Beans', description: 'Second' })
  expect(factsOf('Seasons', { ...series, seasons: [] }).description).toBe('')
  expect(factsOf('Recording', { name: 'Channel', program })).toMatchObject({ title: 'News', description: 'Of the day' })
  expect(factsOf('Program', { name: 'Channel' }).title).toBe('Channel')
  expect(factsOf('Movie', { translations: [...texts('Text'), { l: 'English', t: 'Own' }] }).description).toBe('Own')
})

test("only full facts include year and length of a title that isn't a film", () => {
  const subject = { type: 'Short', item: { released: '2021', runtime: '9' } as DetailsItem }
  const labels = (inFull: boolean) =>
    titleFacts(subject, { language: 'English', inFull }).facts.map(({ label }) => label)
  expect([labels(false), labels(true)]).toEqual([['short'], ['short', '2021', '0h 09m']])
})
