// Size and position of the number beside a top-ten tile's artwork.
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'

export const RANK_VIEW_BOX = { width: 119, height: 86 }

/** The empty width at the left of the SVG frame, by rank. */
export const RANK_BLANK_WIDTHS = [61, 58, 58, 52, 60, 58, 58, 59, 60, 0]

type Tile = Pick<TileSizing, 'contentWidth' | 'contentHeight'>

export function rankGeometry({ contentWidth, contentHeight }: Tile, index: number) {
  const height = Math.min(0.6 * contentHeight, s(77))
  const width = (height * RANK_VIEW_BOX.width) / RANK_VIEW_BOX.height
  const overlap = 0.15 * width
  const visible = width * (1 - (RANK_BLANK_WIDTHS[index] ?? 0) / RANK_VIEW_BOX.width)
  const margin = 0.04 * contentWidth
  return {
    figure: { width, height, right: contentWidth + margin - overlap },
    container: { width: contentWidth + visible - overlap + margin, paddingRight: margin },
  }
}
