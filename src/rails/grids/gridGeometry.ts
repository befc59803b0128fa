// The measures that all grids share.
import { getContentInset } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import type { GridDescriptor } from '../../schemas/descriptor/grids'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { EdgeFlags } from '../../styles/focusAnimators'

/** A grid's own record, or that of a rail with columns added. */
export type GridStyling = RailDescriptor & Pick<GridDescriptor, 'layout'>

const GAP = 5
const ROOM_FOR_TEXTS = 5

/** Height for width. Every other kind is as "Widescreen". */
const SHAPES: Readonly<Record<string, number>> = { Square: 1, Rectangle: 1.45, Long: 1 / 3.2 }

type Request = { tileType: string; columns: number; width: number; hasTextsBelow: boolean }

/** Each tile stands in the middle of its column, so half a gap lies beyond the outer ones. */
export function getGridGeometry({ tileType, columns, width, hasTextsBelow }: Request) {
  const inset = Math.max(0, getContentInset('content') - s(GAP) / 2)
  const tileWidth = (width - 2 * inset) / columns - s(GAP)
  return {
    inset,
    tileWidth,
    tileHeight: tileWidth * (SHAPES[tileType] ?? 9 / 16),
    rowGap: s(GAP) + (hasTextsBelow ? s(ROOM_FOR_TEXTS) : 0),
  }
}

/** Tiles at the upper and the lower edge grow inwards. */
export const getEdgeFlags = (index: number, columns: number, count: number): Required<EdgeFlags> => ({
  isFirstRow: index < columns,
  isLastRow: Math.floor(index / columns) === Math.floor((count - 1) / columns),
})
