// Chooses the tiles and columns of the overview page for a rail.

import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import type { GridStyling } from '../../elements/rails/grids/geometry'

/** Tile types by the first word of the element's type, which "Round Rails" and "Round Multi Rails" share. */
const TILES = new Map([
  ['Rectangle', 'Rectangle'],
  ['Morphing', 'Rectangle'],
  ['Square', 'Square'],
  ['Round', 'Square'],
  ['Player', 'Player'],
  ['Long', 'Long'],
])

const columns = (mobile: number, tablet: number, large: number) => ({
  columns_mobile: mobile,
  columns_tablet: tablet,
  columns_browser: large,
  columns_television: large,
})

const LAYOUTS = new Map([
  ['Rectangle', columns(3, 7, 7)],
  ['Square', columns(4, 8, 10)],
])

export function overviewGridOf(rail: RailDescriptor): { gridType: string; styling: GridStyling } {
  const gridType = TILES.get(rail.type?.split(' ')[0] ?? '') ?? 'Widescreen'
  const layout = LAYOUTS.get(gridType) ?? columns(1, 3, 3)
  return { gridType, styling: { ...rail, layout, placement: { ...rail.placement, background_color: 'transparent' } } }
}
