// The band of a hero above rails, where the page scrolls as a whole.
import { isTablet, isWeb } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'

type Hero = {
  /** Of heroes that know their own height. */
  intrinsicHeight?: number
  policyHeight: number
  isPortraitLike: boolean
}

/** `contentPullUp`: how far the rails reach up into the band. */
export function getRailsBandLayout({ intrinsicHeight, policyHeight, isPortraitLike }: Hero) {
  if (isPortraitLike) return { bandHeight: policyHeight, contentPullUp: 0 }
  if (intrinsicHeight !== undefined) return { bandHeight: intrinsicHeight, contentPullUp: 0 }
  return { bandHeight: policyHeight, contentPullUp: -s(isWeb() || isTablet() ? 100 : 170) }
}
