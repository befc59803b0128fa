import { expect, test } from 'vitest'
import { applyCategoryChange, type CategoryChange, categoryNameError } from './categoryModel'

const at = { screen: 'Movies', name: 'Rain' }
const titles = (ids: string[], desired = true, category = at): CategoryChange => ({
  ...{ kind: 'categoryTitles', ids, desired },
  ...category,
})
const document = { customCategories: [{ contentType: 'Movies', name: 'Rain', content: ['m1'] }] }
const after = (...changes: CategoryChange[]) =>
  changes.reduce(applyCategoryChange, document).customCategories?.map(({ name, content }) => [name, content])

test('a change to a category can be applied repeatedly with the same result', () => {
  const rename: CategoryChange = { kind: 'categoryRenamed', ...at, to: 'Sun' }
  expect(after(titles(['m2', 'm1']), titles(['m2', 'm1']), titles(['m1'], false))).toEqual([['Rain', ['m2']]])
  expect(after(rename, rename)).toEqual([['Sun', ['m1']]])
  expect(after({ kind: 'categoryDeleted', ...at }, titles([]))).toEqual([])
  expect(after({ kind: 'categoryCreated', ...at })).toEqual([['Rain', ['m1']]])
})

test('no titles are lost if another device has renamed or created a category meanwhile', () => {
  const sun = { ...at, name: 'Sun' }
  expect(after({ kind: 'categoryRenamed', ...at, to: 'Sun' }, titles(['m2']))).toEqual([
    ['Sun', ['m1']],
    ['Rain', ['m2']],
  ])
  expect(after(titles(['m3'], true, sun), { kind: 'categoryRenamed', ...at, to: 'Sun' })).toEqual([
    ['Sun', ['m3', 'm1']],
  ])
})

test('a screen is only listed once among the screens with a favourites category', () => {
  const change = (desired: boolean): CategoryChange => ({
    ...{ kind: 'ownList', list: 'haveFavorites' },
    ...{ screen: 'Series', desired },
  })
  const on = applyCategoryChange({ haveFavorites: ['Movies'] }, change(true))
  expect(on.haveFavorites).toEqual(['Movies', 'Series'])
  expect(applyCategoryChange(on, change(true))).toBe(on)
  expect(applyCategoryChange(on, change(false)).haveFavorites).toEqual(['Movies'])
})

test.each([
  ['', 'category_name_invalid'],
  ['x'.repeat(51), 'category_name_invalid'],
  [' rain', 'category_name_exists'],
  ['Sun', undefined],
])('validating the name "%s" returns the error %s', (name, error) =>
  expect(categoryNameError(['Rain'], name)).toBe(error),
)
