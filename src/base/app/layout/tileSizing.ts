/** The sizes that a tile receives from its rail or grid, in CSS pixels. They are the same for all tiles of a row. */
export type TileSizing = {
  elementWidth: number
  /** Space between the tile's box and the texts below it. */
  textTopMargin: number
  contentWidth: number
  contentHeight: number
  /** The image inside the box. */
  imageWidth: number
  imageHeight: number
  /** The kind of element that contains the tile, such as "Rails" or "Grids". */
  elementType: string
}
