/*
 * Checks which cell each arrow key leads to in a rail, a page and a grid with a short last row. A
 * case lists just the directions that have a goal. The loop tries all four, so a direction left
 * out must give undefined.
 */
import { expect, test } from 'vitest'
import { adjacentCellIndex } from './adjacentCell'

const rail = { count: 3, columns: 1, horizontal: true }
const page = { count: 3, columns: 1, horizontal: false }
// 0 1 2
// 3 4
const grid = { count: 5, columns: 3, horizontal: false }

test.each([
  ['a cell of a rail', rail, 1, { left: 0, right: 2 }],
  ['the last cell of a rail', rail, 2, { left: 1 }],
  ['the first cell of a page', page, 0, { down: 1 }],
  ['a cell in the first row of a grid', grid, 1, { left: 0, right: 2, down: 4 }],
  ['a cell above the empty end of a short last row', grid, 2, { left: 1, down: 4 }],
  ['the last cell of a short last row', grid, 4, { left: 3, right: 4, up: 1 }],
] as const)('arrows lead from %s to the cells beside it', (_, shape, index, expected) => {
  for (const direction of ['left', 'right', 'up', 'down'] as const) {
    // The second argument of `expect` names the failing direction.
    expect(adjacentCellIndex(index, direction, shape), direction).toBe((expected as Record<string, number>)[direction])
  }
})
