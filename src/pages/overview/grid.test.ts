import { expect, test } from 'vitest'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { overviewGridOf } from './grid'

test.each([
  ['Rectangle Multi Rails', 'Rectangle', 7],
  ['Morphing Rails', 'Rectangle', 7],
  ['Round Multi Rails', 'Square', 10],
  ['Long Rails', 'Long', 3],
  ['Top10 Rails', 'Widescreen', 3],
  [undefined, 'Widescreen', 3],
])('the overview of "%s" has %s tiles in %i columns', (type, tile, columns) => {
  const { gridType, styling } = overviewGridOf({ type } as RailDescriptor)
  expect([gridType, styling.layout?.columns_television]).toEqual([tile, columns])
})
