// How high a hero is, by device and by the layout around it.

import { isPhone, isTablet, isWeb } from '../app/device/platform'
import { getContentAreaWidth } from '../app/layout/contentWidth'
import { getRealHeight, getRealWidth, s } from '../app/layout/sizes'
import { NAVIGATOR_TYPE } from '../app/routes/navigatorTypes'
import { navigationStore } from '../app/stores/navigationStore'
import type { ElementEntry } from '../schemas/descriptor/elements'

type HeroPlace = {
  layout: 'rails' | 'collapsible'
  /** What the menus cover at the top. */
  navInsetTop?: number
  isTabletPortrait?: boolean
}

const SIDE_GAP = 20
const POSTER_ASPECT = 31 / 19
const LOGO_ROW = 30
const SINGLE_ASPECT = 433 / 160
/** The dots below a single hero, with the room around them. */
const PAGING = 58

/** The share of the window's height that a television's hero above rails takes. */
export const HERO_EXPANDED_FRACTION = 0.9

export function getHeroHeight({ layout, navInsetTop = 0, isTabletPortrait = false }: HeroPlace): number {
  const height = getRealHeight()
  const isSplit = navigationStore.getState().navigatorType === NAVIGATOR_TYPE.SPLIT
  if (isPhone()) {
    const poster = (getRealWidth() - 2 * s(SIDE_GAP)) * POSTER_ASPECT
    return navInsetTop + (isSplit ? 0 : s(LOGO_ROW)) + poster
  }
  if (isWeb()) return 0.95 * height
  if (!isTablet()) return (layout === 'rails' ? 0.8 : 0.9) * height
  if (layout === 'rails') return (isTabletPortrait ? 0.8 : 1) * height
  return (isSplit ? 0.78 : 0.8) * height
}

/** The single hero is a box with a fixed shape, and knows its own height. */
export function resolveHeroIntrinsicHeight(element: ElementEntry, topInset = 0): number | undefined {
  if (!element?.singles) return undefined
  const width = getContentAreaWidth(s(isPhone() ? 20 : 80))
  const carousel = Math.round(width / SINGLE_ASPECT)
  return Math.max(topInset, s(50)) + carousel + s(PAGING)
}

export const getHeroConfig = (element: ElementEntry) => ({
  heroIsSingleType: element?.singles !== undefined,
  heroIsSliderType: element?.sliders !== undefined,
})
