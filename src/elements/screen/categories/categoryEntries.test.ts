import { beforeAll, expect, test } from 'vitest'
import { authStore } from '../../../base/app/stores/authStore'
import { buildMenuEntries, type MenuCategory, resolveSelectedEntryIndex } from './categoryEntries'

const film = { _id: 'film' }
const unreleased = { _id: 'later', releaseschedules: { schedules: [{ iso3: 'SWE', start: '4000000000' }] } }

beforeAll(() => authStore.setState({ user: { customer: { billing_country: 'SWE' } } }))

const named = (t: string) => ({ translations: [{ l: 'English', t }] })

const labelsOf = (screen: string, source: object[]) =>
  buildMenuEntries(screen, source as MenuCategory[]).map(({ index, label }) => [
    index,
    label.extra + label.name + label.length,
  ])

test('a category without a title for this viewer has no entry, and the others keep their indexes', () => {
  const source = [
    { ...named('Horror'), items: [unreleased] },
    { customName: 'Mine', items: [] },
    { ...named('Drama'), items: [film, unreleased, film] },
  ]
  expect(labelsOf('Movies', source)).toEqual([
    [1, 'Mine (0)'],
    [2, 'Drama (2)'],
  ])
})

test.each([
  ['Movies', 2, 2],
  ['Movies', 0, 1],
  ['Shorts', -1, 1],
  ['Seasons', 5, 5],
])('on %s, the stored index %i selects the entry %i', (screen, stored, chosen) => {
  const categories: object[] = [{ items: [] }, { items: [film] }, { items: [film] }]
  const entries = buildMenuEntries('Movies', categories as MenuCategory[])
  expect(resolveSelectedEntryIndex(screen, entries, stored)).toBe(chosen)
  expect(resolveSelectedEntryIndex(screen, [], stored)).toBe(stored)
})

test('all seasons are listed with their number of episodes, and external shorts have no counter', () => {
  const seasons = [
    { name: 'Spring', episodes: [unreleased] },
    { name: 'Autumn', number: 2, episodes: [film, film, film] },
  ]
  expect(labelsOf('Seasons', seasons)).toEqual([
    [0, 'Spring (0)'],
    [1, '2. Autumn (3)'],
  ])
  expect(labelsOf('Shorts', [{ ...named('Clips'), external: true, items: [film] }])).toEqual([[0, 'Clips']])
})
