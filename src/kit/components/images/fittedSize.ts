import type { ImageSize } from './imageSize'

type Bounds = { maxWidth?: number; maxHeight?: number }

/** Fits an image to an area, because artwork of different shapes looks equally large when it covers equal areas. */
export function fitToArea(image: ImageSize, area: number, { maxWidth, maxHeight }: Bounds): ImageSize {
  const scale = Math.min(
    Math.sqrt(area / (image.width * image.height)),
    (maxWidth || Number.POSITIVE_INFINITY) / image.width,
    (maxHeight || Number.POSITIVE_INFINITY) / image.height,
  )
  return scaled(image, scale)
}

/** If one side is 0, only the other limits the size. */
export function fitToBox(image: ImageSize, width: number, height: number): ImageSize {
  const scales = [width / image.width, height / image.height].filter(scale => scale > 0)
  return scaled(image, scales.length ? Math.min(...scales) : 0)
}

// Rounds down, unless a floating-point product is just below the whole number that is meant.
const toWholePixels = (length: number) => Math.floor(length + 1e-6)
const scaled = ({ width, height }: ImageSize, scale: number) => ({
  width: toWholePixels(width * scale),
  height: toWholePixels(height * scale),
})
