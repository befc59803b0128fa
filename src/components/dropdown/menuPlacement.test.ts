/*
 * Checks on which side of its toggle a menu opens, and how it is kept inside the window.
 */
import { expect, test } from 'vitest'
import { s } from '../../app/layout/sizes'
import { menuPlacement } from './menuPlacement'

const window = { width: 1000, height: 600 }
const toggleAt = (left: number, top: number) => ({ left, top, right: left + 200, bottom: top + 50 })
const gap = s(5)

// A toggle at 500 ends at 700, so a menu 300 wide starts at 400. From 20 it would start at -80,
// and is held at the gap.
test.each([
  ['under the toggle, right edges in line', toggleAt(500, 100), 300, 200, { left: 400, top: 150 + gap, height: 200 }],
  ['not over the left edge', toggleAt(20, 100), 300, 200, { left: gap, top: 150 + gap, height: 200 }],
  ['no longer than the room', toggleAt(500, 100), 300, 900, { left: 400, top: 150 + gap, height: 450 - 2 * gap }],
  ['above a toggle far down', toggleAt(500, 500), 300, 200, { left: 400, top: 300 - gap, height: 200 }],
  [
    'above, from the window’s edge',
    toggleAt(500, 500),
    300,
    900,
    { left: 400, top: expect.closeTo(gap), height: 500 - 2 * gap },
  ],
])('%s', (_, toggle, width, height, place) => {
  // The width comes back as it was given.
  expect(menuPlacement(toggle, window, { width, height })).toEqual({ ...place, width })
})
