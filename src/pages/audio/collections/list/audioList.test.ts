/*
 * Checks the pure functions behind the unit lists: searching and sorting, the placeholder row and
 * the progress lookup. The table of cases runs one small set of items through
 * `filterAndSortAudioItems` and compares the joined ids, so that a string such as 'cab' shows both
 * which rows are left and their sequence.
 */
import { beforeAll, expect, test } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import {
  type AudioListItem,
  type AudioListOptions,
  filterAndSortAudioItems,
  isEmptySentinel,
  resumeProgressById,
  withEmptySentinel,
} from './audioList'

// `findTranslation` depends on the selected language: 'ein tau' finds d, whereas its English text
// 'rope' finds nothing.
beforeAll(() => appStore.setState({ selectedLanguage: 'Deutsch' }))

/**
 * The gaps are deliberate test data: b has a date that is a string, and d has neither a name nor a
 * usable number or date.
 */
const items: AudioListItem[] = [
  { _id: 'a', name: 'Tide 10', number: 2, release_date: 300, writer: 'Ann Lee' },
  { _id: 'b', name: 'tide 2', release_date: '500', translations: [{ l: 'English', t: 'Salt' }] },
  { _id: 'c', name: 'Tide 1', number: 7, release_date: 100, description: 'A lighthouse' },
  {
    _id: 'd',
    number: null,
    translations: [
      { l: 'English', t: 'Rope' },
      { l: 'Deutsch', t: 'Ein Tau' },
    ],
    description: 'x',
  },
]
/**
 * The added null has to disappear in each case.
 */
const rowIds = (options: Partial<AudioListOptions>) =>
  filterAndSortAudioItems([...items, null], { query: '', searchFields: ['title'], sort: undefined, ...options })
    .map(({ _id }) => _id)
    .join('')

// A query of two letters is too short to filter, so ' ti ' keeps even d, which has no name. In
// both date directions b and d stay at the end, in their original sequence.
test.each<[Partial<AudioListOptions>, string]>([
  [{ query: ' ti ' }, 'abcd'],
  [{ query: ' TIDE ' }, 'abc'],
  [{ query: 'ann', searchFields: ['title', 'writer'] }, 'a'],
  [{ query: 'lighthouse', searchFields: ['description'] }, 'c'],
  [{ query: 'ein tau', searchFields: ['description'] }, 'd'],
  [{ query: 'rope', searchFields: ['description'] }, ''],
  [{ query: 'salt', searchFields: ['description'] }, 'b'],
  [{ sort: 'title-asc' }, 'dcba'],
  [{ sort: 'title-desc' }, 'abcd'],
  [{ sort: 'date-desc' }, 'acbd'],
  [{ sort: 'date-asc' }, 'cabd'],
  [{ sort: 'date-desc', sortField: 'number' }, 'cabd'],
  [{ sort: 'date-asc', sortField: 'number' }, 'acbd'],
  [{ sort: 'date-desc', sortField: 'feed-order' }, 'abcd'],
  [{ sort: 'date-asc', sortField: 'feed-order' }, 'dcba'],
  [{ sort: 'title-asc', sortField: 'feed-order', query: 'tide' }, 'cba'],
])('with %o the rows are "%s"', (options, ids) => {
  expect(rowIds(options)).toBe(ids)
})

test('an empty list gets a placeholder row that holds the search query', () => {
  // `toBe` demands the same array, not a copy.
  expect(withEmptySentinel(items, 'x')).toBe(items)
  const [row] = withEmptySentinel([], 'xyz')
  expect([row && isEmptySentinel(row), row]).toEqual([true, expect.objectContaining({ __query: 'xyz' })])
})

test('only units that were started have progress', () => {
  const child = { childIndex: 0 }
  // Only a has both a position and a duration other than 0.
  const children = [
    { _id: 'a', position: 30, duration: 60, ...child },
    { _id: 'b', position: 0, duration: 60, ...child },
    { _id: 'c', position: 9, duration: 0, ...child },
  ]
  expect([...resumeProgressById({ _id: 'p', kind: 'children', children })]).toEqual([
    ['a', { position: 30, duration: 60 }],
  ])
  expect(resumeProgressById({ _id: 'p', kind: 'scalar', progress: { position: 1, duration: 2 } }).size).toBe(0)
})
