// Height of a hero above rails, on pages that scroll as a whole.
import { isTablet, isWeb } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'

type Hero = {
  /** Undefined for heroes without a height of their own. */
  intrinsicHeight?: number
  policyHeight: number
  isPortraitLike: boolean
}

/** `contentPullUp` is the top margin of the rails: with a negative one, they overlap the hero. */
export function getRailsBandLayout({ intrinsicHeight, policyHeight, isPortraitLike }: Hero) {
  if (isPortraitLike) return { bandHeight: policyHeight, contentPullUp: 0 }
  if (intrinsicHeight !== undefined) return { bandHeight: intrinsicHeight, contentPullUp: 0 }
  return { bandHeight: policyHeight, contentPullUp: -s(isWeb() || isTablet() ? 100 : 170) }
}
