import { expect, test } from 'vitest'
import { mergeCategorySorting } from './categorySorting'

const drama = { category_id: 'c1', translations: [{ genre: 'Drama' }] }
const action = { category_id: 'c2', translations: [{ genre: 'Action' }] }
const other = { translations: [{ genre: 'Other' }] }
const another = { category_id: 'c4' }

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
    'by genre, in upper or lower case',
    [
      { category_id: 'c1', position: 2 },
      { position: 1, translations: [{ genre: 'OTHER' }] },
    ],
    [other, drama, action, another],
  ],
  [
    'by id rather than by genre',
    [
      { category_id: 'c1', position: 2, translations: [{ genre: 'drama' }] },
      { position: 1, translations: [{ genre: 'Drama' }] },
      { category_id: 'c4', position: 1 },
    ],
    [another, drama, action, other],
  ],
  [
    'by the last of several entries for one category',
    [{ category_id: 'c4', position: 1 }, { category_id: 'c4' }],
    [drama, action, other, another],
  ],
  [
    'with those without an entry before very high positions',
    [{ category_id: 'c1', position: 10_000 }],
    [action, other, another, drama],
  ],
])('categories are sorted %s', (_, categories, expected) => {
  const sorted = mergeCategorySorting([drama, action, other, another], { categories })
  expect(sorted.map(({ position, ...category }) => category)).toEqual(expected)
})

test('without a sorting file the categories keep their sequence', () => {
  const categories = [drama, action]
  for (const sorting of [null, [], { categories: {} }])
    expect(mergeCategorySorting(categories, sorting)).toBe(categories)
})
