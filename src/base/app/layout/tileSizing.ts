/** The sizes that a tile receives from its rail or grid, in CSS pixels. */
export type TileSizing = {
  contentWidth: number
  contentHeight: number
  /** The size of the image inside the tile. */
  imageWidth: number
  imageHeight: number
}
