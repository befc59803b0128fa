// A cover is drawn in its own shape, between a square and a wide screen.
import { type SyntheticEvent, useState } from 'react'

const MIN_ASPECT = 1
export const MAX_ASPECT = 16 / 9

const clampAspect = (ratio: number): number =>
  Number.isFinite(ratio) ? Math.min(Math.max(ratio, MIN_ASPECT), MAX_ASPECT) : MIN_ASPECT

// So that a row that is opened again doesn't jump while its pictures load.
const measured = new Map<string, number>()

/** `resetKey` names the picture; `onLoad` is for its element. */
export function useImageAspect({
  resetKey = '',
  fallbackRatio = MIN_ASPECT,
}: {
  resetKey?: string
  fallbackRatio?: number
}) {
  const [, redraw] = useState({})
  const ratio = measured.get(resetKey) ?? clampAspect(fallbackRatio)
  function onLoad({ currentTarget: { naturalWidth, naturalHeight } }: SyntheticEvent<HTMLImageElement>): void {
    if (!naturalWidth || !naturalHeight) return
    measured.set(resetKey, clampAspect(naturalWidth / naturalHeight))
    if (measured.get(resetKey) !== ratio) redraw({})
  }
  return { ratio, onLoad }
}
