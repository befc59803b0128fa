// How large a picture of a given shape is drawn.
import type { ImageSize } from './imageSize'

type Bounds = { maxWidth?: number; maxHeight?: number }

/** Artwork of different shapes looks equally large when it covers equal areas. */
export function fitToArea(picture: ImageSize, area: number, { maxWidth, maxHeight }: Bounds): ImageSize {
  const scale = Math.min(
    Math.sqrt(area / (picture.width * picture.height)),
    (maxWidth || Number.POSITIVE_INFINITY) / picture.width,
    (maxHeight || Number.POSITIVE_INFINITY) / picture.height,
  )
  return scaled(picture, scale)
}

/** As large as fits into the box. An edge of 0 doesn't limit it. */
export function fitToBox(picture: ImageSize, width: number, height: number): ImageSize {
  const scales = [width / picture.width, height / picture.height].filter(scale => scale > 0)
  return scaled(picture, scales.length ? Math.min(...scales) : 0)
}

// A product such as 0.7 * 10 may end just below the whole number that it stands for.
const whole = (length: number) => Math.floor(length + 1e-6)
const scaled = ({ width, height }: ImageSize, scale: number) => ({
  width: whole(width * scale),
  height: whole(height * scale),
})
