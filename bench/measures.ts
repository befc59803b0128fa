/**
 * Counts and sizes for a layout of rails and their tiles.
 */
export const RAILS = 30
export const TILES = 50
export const TILE_WIDTH = 300
export const TILE_HEIGHT = 170
export const TILE_GAP = 20
