import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { setTranslations } from '../../../base/app/texts/texts'
import type { TileItem } from '../props'
import { displayedTitle, secondaryLines, timeRangeWithBothWeekdays, timeRangeWithDate } from './lines'
import { buildMetaLine } from './metaLine'

const item = (_contentType: string, more: object) => ({ _id: 'x', name: 'News', _contentType, ...more }) as TileItem
const translations = [{ l: 'Deutsch', t: 'Nachrichten' }]

test('only channels and cameras that have a number show it', () => {
  const items = [item('Channels', { number: 7 }), item('Cams', {}), item('Movies', { number: 7 })]
  expect(items.map(displayedTitle)).toEqual(['7. News', 'News', 'News'])
})

test.each([
  [item('Movies', { duration: '5710', translations }), ['Nachrichten', '95m']],
  [item('Movies', { duration: '1:30', translations: [{ l: 'English', t: 'News' }] }), []],
  [item('Verticals', { duration: 125, translations, genres: [[{ l: 'English', t: 'Fun' }]] }), ['Fun · 2m 5s']],
  [item('Verticals', { duration: 125 }), ['2m 5s']],
])('the texts under %j are %j', (title, lines) => {
  expect(Object.values(secondaryLines(title, 'Deutsch')).filter(Boolean)).toEqual(lines)
})

test.each([
  ['English', 1, '1 season'],
  ['English', 3, '3 seasons'],
  ['Deutsch', 1, '1 Staffel'],
])('in %s, a series with %i seasons shows "%s"', (language, total_seasons, line) => {
  setTranslations([
    { language: 'English', translations: { season: 'Season', seasons: 'seasons' } },
    { language: 'Deutsch', translations: { season: 'Staffel', seasons: 'Staffeln' } },
  ])
  appStore.setState({ selectedLanguage: language })
  expect(secondaryLines(item('Series', { total_seasons }), language).seasons).toBe(line)
})

test('a programme that ends after midnight shows both weekdays, or only the date of its start', () => {
  const s = new Date(2026, 2, 2, 23, 30).getTime() / 1000
  expect(timeRangeWithBothWeekdays({ s, e: s + 3600 }, 'HH:mm')).toBe('Mon 23:30 - Tue 00:30')
  expect(timeRangeWithDate({ s, e: s + 3600 }, 'hh:mm A')).toBe('March 2, 2026 11:30 PM - 12:30 AM')
})

test('a meta line leaves out empty parts', () => {
  expect(buildMetaLine([' Comedy ', 0, undefined, ' ', 2021])).toBe('Comedy · 2021')
})
