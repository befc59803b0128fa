// Sizes of the single hero: a box with a fixed aspect ratio, and the paging dots below it.
import { isPhone, isPWA, isWeb } from '../../../base/app/device/platform'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { s } from '../../../base/app/layout/sizes'

export type BoxSize = { width: number; height: number }

const HERO_CAROUSEL_TOP_MARGIN = 50
const ASPECT = 433 / 160

/** In design units. */
export const getHeroBoxSideGap = () => (isPhone() || isPWA() ? 10 : 40)

export function getSingleHeroBoxSize(): BoxSize {
  const width = getContentAreaWidth(s(2 * getHeroBoxSideGap()))
  return { width, height: Math.round(width / ASPECT) }
}

export const getSingleHeroPagingTopGap = () => s(24)

/** Height of the paging dots, including their margins. */
const getSingleHeroPagingHeight = () => getSingleHeroPagingTopGap() + s(14) + s(20)

export const getSingleHeroTop = (topInset = 0) => Math.max(topInset, s(HERO_CAROUSEL_TOP_MARGIN))

export const getSingleHeroExpandedHeight = (topInset = 0) =>
  getSingleHeroTop(topInset) + getSingleHeroBoxSize().height + getSingleHeroPagingHeight()

export function getSingleHeroLogoSize(): BoxSize {
  const { width, height } = getSingleHeroBoxSize()
  return { width: width * 0.25, height: height * (isWeb() ? 0.1 : 0.25) }
}
