import { getContentInset } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import type { GridDescriptor } from '../../../base/schemas/descriptor/grids'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { RowEdgeFlags } from '../../../kit/styles/focusAnimators'

/** The descriptor of a grid, or that of a rail with a layout added. */
export type GridStyling = RailDescriptor & Pick<GridDescriptor, 'layout'>

const GAP = 5
const TEXT_MARGIN = 5

/** Height divided by width. */
const SHAPES: Readonly<Record<string, number>> = { Square: 1, Rectangle: 1.45, Long: 1 / 3.2 }

type Request = { tileType: string; columns: number; width: number; hasTextsBelow: boolean }

/** The tiles are centred in their columns, so half a gap adds to `inset` on each side. */
export function getGridGeometry({ tileType, columns, width, hasTextsBelow }: Request) {
  const inset = Math.max(0, getContentInset('content') - s(GAP) / 2)
  const tileWidth = (width - 2 * inset) / columns - s(GAP)
  return {
    inset,
    tileWidth,
    tileHeight: tileWidth * (SHAPES[tileType] ?? 9 / 16),
    rowGap: s(GAP) + (hasTextsBelow ? s(TEXT_MARGIN) : 0),
  }
}

export const getEdgeFlags = (index: number, columns: number, count: number): Required<RowEdgeFlags> => ({
  isFirstRow: index < columns,
  isLastRow: Math.floor(index / columns) === Math.floor((count - 1) / columns),
})
