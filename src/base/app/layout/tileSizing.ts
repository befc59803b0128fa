/** The sizes that a tile receives from its rail or grid, in CSS pixels. They are the same for all tiles of a row. */
export type TileSizing = {
  elementWidth: number
  contentWidth: number
  contentHeight: number
  /** The image inside the box. */
  imageWidth: number
  imageHeight: number
}
