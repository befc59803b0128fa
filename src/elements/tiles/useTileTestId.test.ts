import { expect, test } from 'vitest'
import { useTileTestId } from './useTileTestId'

test.each([
  ['Movies', { name: 'The Night: Part 2' }, 'movies', 'the_night_part_2'],
  ['Movies', { name: 'Äö!' }, 'movies', ''],
  [undefined, undefined, '', ''],
])('the test id parts of %s %o', (type, item, typeForTestId, normalizedItemTitleForTestId) => {
  expect(useTileTestId(type, item)).toEqual({ typeForTestId, normalizedItemTitleForTestId })
})
