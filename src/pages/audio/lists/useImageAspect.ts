// The aspect ratio of a cover, limited to the range from square to widescreen.
import { type SyntheticEvent, useState } from 'react'

const MIN_ASPECT = 1
export const MAX_ASPECT = 16 / 9

const clampAspect = (ratio: number): number =>
  Number.isFinite(ratio) ? Math.min(Math.max(ratio, MIN_ASPECT), MAX_ASPECT) : MIN_ASPECT

// The aspect ratios of images that have loaded, by `resetKey`.
const measured = new Map<string, number>()

/** `resetKey` identifies the image, and `onLoad` has to be set on its element. */
export function useImageAspect({
  resetKey = '',
  fallbackRatio = MIN_ASPECT,
}: {
  resetKey?: string
  fallbackRatio?: number
}) {
  const [, rerender] = useState({})
  const ratio = measured.get(resetKey) ?? clampAspect(fallbackRatio)
  function onLoad({ currentTarget: { naturalWidth, naturalHeight } }: SyntheticEvent<HTMLImageElement>): void {
    if (!naturalWidth || !naturalHeight) return
    measured.set(resetKey, clampAspect(naturalWidth / naturalHeight))
    if (measured.get(resetKey) !== ratio) rerender({})
  }
  return { ratio, onLoad }
}
