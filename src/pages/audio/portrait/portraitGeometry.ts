// The geometry of back button and cover in the portrait players, and the rule for when their sticky bar is visible.
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { aspectFor } from '../../../services/content/catalogue/audioImages'
import type { ImageShape } from '../swipe/nowPlaying'

export const PORTRAIT_PLAYER_BACK_BUTTON = {
  top: (topInset: number) => topInset + s(23),
  left: () => getRealWidth() * 0.03,
  size: () => s(46),
  gap: () => s(35),
}

export function getPortraitPlayerColumnTop(topInset: number): number {
  const { top, size, gap } = PORTRAIT_PLAYER_BACK_BUTTON
  return top(topInset) + size() + gap()
}

const PORTRAIT_COVER_WIDTH_FRACTION = 0.9
const PORTRAIT_POSTER_COVER_WIDTH_FRACTION = 0.7

function resolvePortraitCoverWidth(width: number, shape: ImageShape): number {
  return Math.round(width * (shape === 'poster' ? PORTRAIT_POSTER_COVER_WIDTH_FRACTION : PORTRAIT_COVER_WIDTH_FRACTION))
}

/** The size of the cover, or of the video that replaces it with the same width. */
export function mediaBox(width: number, shape: ImageShape, isVideo: boolean) {
  const coverWidth = resolvePortraitCoverWidth(width, shape)
  return { coverWidth, mediaHeight: Math.round(coverWidth / aspectFor(isVideo ? 'widescreen' : shape)) }
}

/** The bar disappears at a smaller offset than it appears at, so that it doesn't flicker near the threshold. */
export const resolveStickyBarVisible = (offset: number, threshold: number, isVisible: boolean, hysteresis: number) =>
  offset > threshold - (isVisible ? hysteresis : 0)
