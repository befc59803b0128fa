// How large the tiles of a rail are.
import { s } from '../app/layout/sizes'
import type { TileSizing } from '../app/layout/tileSizing'
import { getFocusStylesWithOverride } from '../styles/focusStyles'

/** Height in design units, and width to height. */
const SHAPES = new Map<string, readonly [height: number, ratio: number]>([
  ['Round', [100, 1]],
  ['Square', [95, 1]],
  ['Rectangle', [208, 2 / 3]],
  ['Widescreen', [154, 16 / 9]],
  ['Player', [172, 16 / 9]],
  ['Long', [81, 493 / 135]],
  ['Top10', [90, 1]],
  ['Morphing', [174, 2 / 3]],
  ['Banner', [143, 553 / 143]],
  ['Mixed', [129, 16 / 9]],
  ['Promo', [105, 2]],
])
/**
 * For a type that the map lacks; the same shape as Widescreen.
 */
const OTHER = [154, 16 / 9] as const

/**
 * Scales the height first and derives the width from it, rounded down: a Rectangle with a scaled
 * height of 208 is 138 wide.
 */
export function getRailSizing(tileType: string): TileSizing {
  const [height, ratio] = SHAPES.get(tileType) ?? OTHER
  const contentHeight = s(height)
  const contentWidth = Math.floor(contentHeight * ratio)
  // Both sides count, so the picture fits within the focus border. A focus style without a border
  // leaves it the size of the content.
  const border = 2 * (getFocusStylesWithOverride('Rails').focus.borderWidth ?? 0)
  return {
    elementWidth: contentWidth,
    textTopMargin: s(2),
    contentWidth,
    contentHeight,
    imageWidth: contentWidth - border,
    imageHeight: contentHeight - border,
    elementType: 'Rails',
  }
}
