/*
 * Checks the badge size for combinations of rail type, content type and tile size, including
 * results at both limits. The bounds are passed as plain numbers, so no screen scaling is
 * involved.
 */
import { expect, test } from 'vitest'
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import { calculateTileBasedSize } from './badgeSize'

test.each<[RailTypeInternal | undefined, string, number, number, number]>([
  ['Top10', 'Movies', 120, 180, 13],
  ['Top10', 'Series', 120, 180, 9],
  ['Top10', 'Channels', 120, 180, 18],
  ['Morphing', 'Movies', 320, 180, 16],
  ['Rectangle', 'Movies', 120, 180, 11],
  [undefined, 'Movies', 180, 180, 18],
  ['Square', 'Radios', 900, 900, 28],
  ['Banner', 'Movies', 900, 540, 28],
  ['Banner', 'Movies', 900, 100, 9],
  ['Banner', 'Movies', 900, 50, 8],
])(
  'on a %s tile for %s of %i by %i, a badge has the size %i',
  (listType, contentType, contentWidth, contentHeight, size) => {
    // The "Morphing" and "Rectangle" rows expect the fractions for devices other than phones; the
    // phone fraction would give 22 and 13.
    expect(calculateTileBasedSize({ sizing: { contentWidth, contentHeight }, listType, contentType }, 8, 28)).toBe(size)
  },
)
