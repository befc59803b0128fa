/** The sizes that a tile receives from its rail or grid, in CSS pixels. */
export type TileSizing = {
  contentWidth: number
  contentHeight: number
  /** The image inside the box. */
  imageWidth: number
  imageHeight: number
}
