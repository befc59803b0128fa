import { expect, test } from 'vitest'
import { s } from '../../../base/app/layout/sizes'
import { getEdgeFlags, getGridGeometry } from './geometry'

test.each([1, 3, 7])('%i columns and their gaps fill the width between the insets', columns => {
  const { tileWidth } = getGridGeometry({ tileType: 'Square', columns, width: 1000, hasTextsBelow: false })
  expect(columns * tileWidth + (columns - 1) * s(5) + 2 * s(10)).toBeCloseTo(1000)
})

test('five tiles in two columns have two in the first row and one in the last', () => {
  const indexesWith = (edge: keyof ReturnType<typeof getEdgeFlags>) =>
    [0, 1, 2, 3, 4].filter(index => getEdgeFlags(index, 2, 5)[edge])
  expect((['isFirstRow', 'isLastRow'] as const).map(indexesWith)).toEqual([[0, 1], [4]])
})
