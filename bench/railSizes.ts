/**
 * Counts and sizes shared by the plain rails and the React rails, so that both build the same
 * layout.
 */
export const RAIL_COUNT = 30
export const TILE_COUNT = 50
export const TILE_WIDTH = 300
export const TILE_HEIGHT = 170
export const TILE_GAP = 20
