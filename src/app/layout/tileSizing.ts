/** The geometry that a tile gets from its rail or grid, in layout units. Shared by all tiles of the row. */
export type TileSizing = {
  elementWidth: number
  /** Between the tile's box and texts below it. */
  textTopMargin: number
  /** The tile's box. */
  contentWidth: number
  contentHeight: number
  /** The picture inside the box. */
  imageWidth: number
  imageHeight: number
  /** "Rails", "Grids", or another family of elements. */
  elementType: string
}
