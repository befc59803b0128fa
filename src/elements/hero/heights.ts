// The heights of heroes, by device and by the layout around them.

import { isPhone, isTablet, isWeb } from '../../base/app/device/platform'
import { UNFOLDED_PX } from '../../base/app/layout/sizeChange'
import { getRealHeight, getRealWidth, s } from '../../base/app/layout/sizes'
import { NAVIGATOR_TYPE } from '../../base/app/routes/navigatorTypes'
import { navigationStore } from '../../base/app/stores/navigationStore'
import type { HeroEntry } from '../../base/schemas/descriptor/elements'

type HeroLayout = {
  layout: 'rails' | 'collapsible'
  /** Height that the menus cover at the top. */
  navInsetTop?: number
  isTabletPortrait?: boolean
}

export const HERO_SIDE_GAP = 20
const HERO_POSTER_ASPECT = 31 / 19
const HERO_LOGO_ROW_RESERVE = 30

/** The share of the window's height that a `PageHero` takes by default. */
export const HERO_EXPANDED_FRACTION = 0.9

export const isSplitNavigator = () => navigationStore.getState().navigatorType === NAVIGATOR_TYPE.SPLIT

/** Space for the logo above a portrait hero. */
export const getHeroLogoRowReserve = () => (isSplitNavigator() ? 0 : s(HERO_LOGO_ROW_RESERVE))

/**
 * On an unfolded phone, which is nearly as wide as high, the first rail stays visible below the hero. On others, the
 * window's height has no influence: it changes with the browser's bars, and the page would move.
 */
function getHeroPosterHeight(): number {
  const height = (getRealWidth() - 2 * s(HERO_SIDE_GAP)) * HERO_POSTER_ASPECT
  return getRealWidth() < UNFOLDED_PX ? height : Math.min(height, 0.8 * getRealHeight())
}

/** Minimum of `getHeroFrameHeight` in a browser, in design units. */
const MIN_FRAME_HEIGHT = 420

/** The height of the window, but in a browser at least `MIN_FRAME_HEIGHT`. */
export const getHeroFrameHeight = () => (isWeb() ? Math.max(getRealHeight(), s(MIN_FRAME_HEIGHT)) : getRealHeight())

export function getHeroHeight({ layout, navInsetTop = 0, isTabletPortrait = false }: HeroLayout): number {
  const height = getHeroFrameHeight()
  if (isPhone()) return navInsetTop + getHeroLogoRowReserve() + getHeroPosterHeight()
  if (isWeb()) return 0.95 * height
  if (!isTablet()) return (layout === 'rails' ? 0.8 : 0.9) * height
  if (layout === 'rails') return (isTabletPortrait ? 0.8 : 1) * height
  return (isSplitNavigator() ? 0.78 : 0.8) * height
}

export const getHeroConfig = (element: HeroEntry) => ({
  heroIsSingleType: element?.singles !== undefined,
  heroIsSliderType: element?.sliders !== undefined,
})
