import type { GridStyling } from '../../elements/rails/grids/geometry'

type Columns = NonNullable<GridStyling['layout']>

const columns = (mobile: number, tablet: number, browser: number, television: number): Columns => ({
  columns_mobile: mobile,
  columns_tablet: tablet,
  columns_browser: browser,
  columns_television: television,
})

const SMALL = columns(3, 5, 6, 7)
const WIDE = columns(1, 3, 3, 4)
const BY_GRID_TYPE = new Map([
  ['Long', columns(1, 2, 2, 3)],
  ['Square', SMALL],
  ['Rectangle', SMALL],
])

export const getLibraryColumns = (gridType: string): Columns => BY_GRID_TYPE.get(gridType) ?? WIDE

/** Columns for playlists and past searches. */
export const getLibraryPlaylistColumns = (): Columns => columns(2, 4, 4, 4)
