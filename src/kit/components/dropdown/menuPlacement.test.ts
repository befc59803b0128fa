import { expect, test } from 'vitest'
import { s } from '../../../base/app/layout/sizes'
import { menuPlacement } from './menuPlacement'

const window = { width: 1000, height: 600 }
const toggleAt = (left: number, top: number) => ({ left, top, right: left + 200, bottom: top + 50 })
const gap = s(5)

test.each([
  [
    'a menu opens below its button, with aligned right edges',
    toggleAt(500, 100),
    300,
    200,
    { left: 400, top: 150 + gap, height: 200 },
  ],
  [
    'a menu keeps clear of the left edge of the window',
    toggleAt(20, 100),
    300,
    200,
    { left: gap, top: 150 + gap, height: 200 },
  ],
  [
    'a menu is no higher than the space below its button',
    toggleAt(500, 100),
    300,
    900,
    { left: 400, top: 150 + gap, height: 450 - 2 * gap },
  ],
  [
    'a menu opens above a button near the lower edge',
    toggleAt(500, 500),
    300,
    200,
    { left: 400, top: 300 - gap, height: 200 },
  ],
  [
    'a menu above its button is no higher than the space there',
    toggleAt(500, 500),
    300,
    900,
    { left: 400, top: expect.closeTo(gap), height: 500 - 2 * gap },
  ],
])('%s', (_, toggle, width, height, placement) => {
  expect(menuPlacement(toggle, window, { width, height })).toEqual({ ...placement, width })
})
