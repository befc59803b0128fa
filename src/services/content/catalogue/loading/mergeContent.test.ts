import { expect, test } from 'vitest'
import { appStore } from '../../../../base/app/stores/appStore'
import { markItemsAsUpsell, mergeContent, type RawBundle, shouldLoadBundle } from './mergeContent'

// "Drama: a b" is a category of that name with the items a and b, "a@3" an item with the number 3.
const bundle = (...categories: string[]): RawBundle => ({
  categories: categories.map(text => {
    const [name = '', items] = text.split(':')
    const movies = items?.match(/\S+/g)?.map(item => {
      const [_id, number] = item.split('@')
      return { _id, ...(number && { number: Number(number) }) }
    })
    return { translations: [{ name: 'English', description: name }], ...(movies && { movies }) }
  }),
})

const textOf = (categories: Record<string, unknown>[]) =>
  categories.map(({ translations, movies }) => {
    const [{ description = '' } = {}] = translations as { description?: string }[]
    return `${description}:${((movies ?? []) as { _id: string }[]).map(({ _id }) => ` ${_id}`).join('')}`
  })

test.each([
  ['the first bundle is taken as it is', [bundle(': a', 'Empty:')], [': a', 'Empty:']],
  [
    'later bundles add only categories with items',
    [bundle('Drama: a'), bundle(': b', 'Empty:', 'Action: c')],
    ['Drama: a', ': b', 'Action: c'],
  ],
  [
    'new items are inserted at their number',
    [bundle('Drama: a b c'), bundle('Drama: x@2 a y@1')],
    ['Drama: y a x b c'],
  ],
  [
    'items without a number come first, those with a high one last',
    [bundle('Drama: a b'), bundle('Drama: x z@99 w@0')],
    ['Drama: w x a b z'],
  ],
  ['items are added to a category without a list', [bundle('Drama'), bundle('Drama: a')], ['Drama: a']],
  ['an empty bundle changes nothing', [{}, bundle('Drama: a'), { categories: 'none' }], ['Drama: a']],
])('merging: %s', (_, bundles, expected) => {
  const merged = bundles.reduce<Record<string, unknown>[]>(
    (exist, adding) => mergeContent({ exist, adding, contentKey: 'movies' }),
    [],
  )
  expect(textOf(merged)).toEqual(expected)
})

test("a category is matched by its name in the viewer's language, by its first name, or else by its id", () => {
  appStore.setState({ selectedLanguage: 'Deutsch' })
  const category = (id: string, category_id: number, ...translations: object[]) => ({
    category_id,
    translations,
    movies: [{ _id: id }],
  })
  const exist = [
    category('a', 1, { name: 'English', description: 'Comedy' }, { name: 'Deutsch', description: 'Komödie' }),
    category('b', 2),
  ]
  const categories = [
    category('c', 3, { l: 'Deutsch', t: 'Komödie' }),
    category('d', 4, { l: 'English', t: 'Comedy' }),
    category('e', 2),
    category('f', 5),
    category('g', 6, { l: 'Suomi', t: 'Komedia' }),
  ]
  const merged = mergeContent({ exist, adding: { categories }, contentKey: 'movies' })
  expect(merged.map(({ movies }) => (movies as { _id: string }[]).map(({ _id }) => _id).join(''))).toEqual([
    'dca',
    'eb',
    'f',
    'g',
  ])
})

test.each([
  [undefined, '', true],
  [[], 'DK', true],
  [['SE', 'NO'], 'SE', true],
  [['SE', 'NO'], 'DK', false],
  [['SE', 'NO'], '', false],
])('a bundle for %o is loaded in "%s": %s', (countries, country, expected) => {
  expect(shouldLoadBundle({ countries }, country)).toBe(expected)
})

test('only items that the viewer lacks are marked as for sale', () => {
  const { categories } = markItemsAsUpsell(bundle('Drama: a b', 'Empty'), 'movies', new Set(['a']))
  expect(categories).toEqual([
    expect.objectContaining({ movies: [{ _id: 'a' }, { _id: 'b', upsell: true }] }),
    expect.objectContaining({ movies: [] }),
  ])
})
