import { expect, test } from 'vitest'
import { limitRailsForTier } from './railLimit'

const rail = { kind: 'long_rails', styling: {} }
const grid = { kind: 'long_grids', styling: {} }

test.each([
  [[rail, grid, rail, rail, rail, grid], 50, [rail, grid, rail, grid]],
  [[rail, rail, rail], 50, [rail, rail]],
  [[rail, rail, rail], 30, [rail]],
  [[rail, rail, rail], 0, [rail]],
  [[grid, rail], 0, [grid, rail]],
  [[rail, rail], 100, [rail, rail]],
  [[rail, rail], Number.NaN, [rail, rail]],
])('of %o, a device that shows %i%% of the rails keeps %o', (entries, percent, shown) => {
  expect(limitRailsForTier(entries, percent)).toEqual(shown)
})
