/** The sizes that a tile receives from its rail or grid, in CSS pixels. */
export type TileSizing = {
  contentWidth: number
  contentHeight: number
  /** In most kinds of tiles, this is the size of the image. */
  imageWidth: number
  imageHeight: number
}
