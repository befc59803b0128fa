/*
 * Checks that mergeCategorySorting puts categories in the order that a separate list of positions
 * asks for. Each row of the table gives the entries of that list and the expected order of the
 * same four categories. The last test covers input without a list of entries.
 */
import { expect, test } from 'vitest'
import { mergeCategorySorting } from './categorySorting'

const drama = { category_id: 'c1', translations: [{ genre: 'Drama' }] }
const action = { category_id: 'c2', translations: [{ genre: 'Action' }] }
/**
 * Has no id, so only a genre can match it; the next one has only an id.
 */
const other = { translations: [{ genre: 'Other' }] }
const another = { category_id: 'c4' }

// In the third row the entry for c1 gives drama place 2, although the one for its genre says 1, so
// c4 comes first. In the fourth the later entry for c4 has no position, which cancels the earlier
// 1.
test.each([
  [
    'by id',
    [
      { category_id: 'c1', position: 2 },
      { category_id: 'c2', position: 1 },
    ],
    [action, drama, other, another],
  ],
  [
    'by genre, in any case',
    [
      { category_id: 'c1', position: 2 },
      { position: 1, translations: [{ genre: 'OTHER' }] },
    ],
    [other, drama, action, another],
  ],
  [
    'the id before the genre',
    [
      { category_id: 'c1', position: 2, translations: [{ genre: 'drama' }] },
      { position: 1, translations: [{ genre: 'Drama' }] },
      { category_id: 'c4', position: 1 },
    ],
    [another, drama, action, other],
  ],
  [
    'the last entry for one category',
    [{ category_id: 'c4', position: 1 }, { category_id: 'c4' }],
    [drama, action, other, another],
  ],
  ['unknown ones before very late ones', [{ category_id: 'c1', position: 10_000 }], [action, other, another, drama]],
])('categories are ordered %s', (_, categories, expected) => {
  const sorted = mergeCategorySorting([drama, action, other, another], { categories })
  // Position is left out because the expected categories carry none: only the order and the other
  // fields count.
  expect(sorted.map(({ position, ...category }) => category)).toEqual(expected)
})

test('without a sorting file the categories stay as they are', () => {
  const categories = [drama, action]
  // An equal copy would fail here: toBe asks for the very same array.
  for (const sorting of [null, [], { categories: {} }])
    expect(mergeCategorySorting(categories, sorting)).toBe(categories)
})
