import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { setTranslations } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { choicesOf, chosenLabel, type DropdownData, type DropdownEntry } from './choices'

const labels = { screen: 'Home' }
const setSelection = vi.fn()

beforeEach(() => {
  setSelection.mockClear()
  appStore.setState({ selectedLanguage: 'English' })
  profileStore.setState({ currentProfile: {} })
  setTranslations([
    { language: 'English', translations: { season: 'Season', _language: 'English' } },
    { language: 'German', translations: { _language: 'Deutsch' } },
  ])
})

const genres: DropdownData = { type: 'Genres', dataIn: ['Drama', 'Crime'], value: 'Crime', setSelection }

test.each<[DropdownData, string[], unknown[]]>([
  [genres, ['Drama', 'Crime'], ['Crime', 1]],
  [{ type: 'Categories', dataIn: [{ name: 'All' }, { name: 'News' }], setSelection }, ['All', 'News'], ['News', 1]],
  [
    { type: 'Screens', dataIn: [{ name: 'Newest' }, { name: 'By name', value: 'a-z' }], setSelection },
    ['Newest', 'By name'],
    ['a-z', 1],
  ],
  [{ type: 'Seasons', dataIn: [{ number: 1 }, {}], setSelection }, ['Season 1', 'Season 2'], [1, 1]],
  [{ type: 'Seasons', dataIn: [{ number: 1 }, { number: 3 }], setSelection }, ['Season 1', 'Season 3'], [1, 1]],
  [
    { type: 'Dates', dataIn: [{ date: '2026-03-01' }, { date: '2026-12-24' }], setSelection },
    ['Mar 1, 2026', 'Dec 24, 2026'],
    ['2026-12-24', 1],
  ],
])('the dropdown %o has the choices %o', (list, offered, selection) => {
  const choices = choicesOf(list, labels)
  expect(choices.map(({ label }) => label)).toEqual(offered)
  choices[1]?.choose()
  expect(setSelection.mock.lastCall).toEqual(selection)
})

test('menu entries count the items that the viewer may see', () => {
  const hidden = { schedules: [{ iso3: 'NLD', start: '4102444800' }] }
  const items = [{}, {}, { releaseschedules: hidden }] as ContentItem[]
  const dataIn: DropdownEntry[] = [
    { index: 0, name: 'own', translations: [{ l: 'English', t: 'Puzzles' }], items },
    { index: 1, name: 'own', customName: 'Mine' },
  ]
  const list: DropdownData = { type: 'Menu', dataIn, value: dataIn[0], setSelection }
  const labelsOn = (screen: string, showCounters?: boolean) =>
    choicesOf(list, { screen, showCounters }).map(({ label }) => label)

  expect(labelsOn('Home')).toEqual(['Puzzles', 'Mine'])
  expect(labelsOn('Home', true)).toEqual(['Puzzles (3)', 'Mine (0)'])
  expect(labelsOn('Seasons')).toEqual(['own', 'own'])
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } } as never)
  expect(labelsOn('Games')).toEqual(['Puzzles (2)', 'Mine (0)'])
  expect(chosenLabel(list, { screen: 'Games' })).toBe('Puzzles (2)')
  expect(chosenLabel({ ...list, value: undefined }, { screen: 'Games' })).toBe('')
  expect(choicesOf(list, labels).map(({ isChosen }) => isChosen)).toEqual([true, false])
  choicesOf(list, labels)[1]?.choose()
  expect(setSelection).toHaveBeenLastCalledWith(1, dataIn[1])
})
