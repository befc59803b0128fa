// How high a hero is, by device and by the layout around it.

import { isPhone, isTablet, isWeb } from '../app/device/platform'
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

export const HERO_SIDE_GAP = 20
const HERO_POSTER_ASPECT = 31 / 19
const HERO_LOGO_ROW_RESERVE = 30

/** The share of the window's height that a television's hero above rails takes. */
export const HERO_EXPANDED_FRACTION = 0.9

export const isSplitNavigator = () => navigationStore.getState().navigatorType === NAVIGATOR_TYPE.SPLIT

/** The room for the logo above an upright hero. A split menu shows the logo itself. */
export const getHeroLogoRowReserve = () => (isSplitNavigator() ? 0 : s(HERO_LOGO_ROW_RESERVE))

const getHeroPosterHeight = () => (getRealWidth() - 2 * s(HERO_SIDE_GAP)) * HERO_POSTER_ASPECT

/** Below it the texts of a full hero have no room between the top bar and the rails. */
const LEAST_HEIGHT = 420

/** The height that a full hero's parts are laid out for. A browser window may be very wide and low: there it scrolls. */
export const getHeroFrameHeight = () => (isWeb() ? Math.max(getRealHeight(), s(LEAST_HEIGHT)) : getRealHeight())

export function getHeroHeight({ layout, navInsetTop = 0, isTabletPortrait = false }: HeroPlace): number {
  const height = getHeroFrameHeight()
  if (isPhone()) return navInsetTop + getHeroLogoRowReserve() + getHeroPosterHeight()
  if (isWeb()) return 0.95 * height
  if (!isTablet()) return (layout === 'rails' ? 0.8 : 0.9) * height
  if (layout === 'rails') return (isTabletPortrait ? 0.8 : 1) * height
  return (isSplitNavigator() ? 0.78 : 0.8) * height
}

export const getHeroConfig = (element: ElementEntry) => ({
  heroIsSingleType: element?.singles !== undefined,
  heroIsSliderType: element?.sliders !== undefined,
})
