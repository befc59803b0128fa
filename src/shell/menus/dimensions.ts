// Sizes of the menus, and the space that each menu layout takes from the screen.

import { isBrowser, isPhone, isTablet, isTV, isWeb } from '../../base/app/device/platform'
import { getNavigatorStyling, type NavigatorStyling } from '../../base/app/layout/navigatorStyles'
import { s } from '../../base/app/layout/sizes'
import { splitTopBarHeight } from '../../base/app/layout/splitTopBarSizes'
import { NAVIGATOR_TYPE } from '../../base/app/routes/navigatorTypes'
import { appStore } from '../../base/app/stores/appStore'
import { navigationStore } from '../../base/app/stores/navigationStore'
import { getGlobalStyles } from '../../kit/styles/globalStyles'
import { hasRenderableExtraMenus } from './extraMenus'

/** In design units. */
export const NAV_DIMENSIONS = {
  LEFT_RAIL_WIDTH: 135,
  DRAWER_COLLAPSED_WIDTH: 50,
  DRAWER_EXPANDED_WIDTH: 166,
  DRAWER_ITEM_SIZE: 38,
} as const

/** The bottom pill of the split layouts, in design units. */
export const SPLIT_PILL = { buttonHeight: 21, stackedButtonHeight: 32, gap: 3, padding: 4, activeBoost: 11 } as const

const currentStyling = () => getNavigatorStyling(appStore.getState().application.navigators)

/** In the tab bar, icons are above their labels ("full") or beside them ("compact"). */
export function getNavigatorDensity(): 'full' | 'compact' {
  const density = currentStyling()?.density
  if (density === 'full' || density === 'compact') return density
  return isPhone() ? 'full' : 'compact'
}

export const shouldShowMenuIcons = (styling: NavigatorStyling | undefined): boolean =>
  styling?.show_menu_icons !== false
export const menuIconsExplicitlyEnabled = (styling: NavigatorStyling | undefined): boolean =>
  styling?.show_menu_icons === true

type MenuDimensions = { menuWidth: number; topMenuHeight: number; bottomMenuHeight: number }

export function getMenuDimensions(navigatorType: string): MenuDimensions {
  const { LEFT_RAIL_WIDTH, DRAWER_COLLAPSED_WIDTH } = NAV_DIMENSIONS
  const dimensions = ({ left = 0, top = 0, bottom = 0 }): MenuDimensions => ({
    menuWidth: s(left),
    topMenuHeight: s(top),
    bottomMenuHeight: s(bottom),
  })
  switch (navigatorType) {
    case NAVIGATOR_TYPE.SPLIT:
      if (isPhone()) return { ...dimensions({ top: 78 }), bottomMenuHeight: getSplitBottomPillHeight() }
      return {
        ...dimensions({ left: isTablet() ? LEFT_RAIL_WIDTH : DRAWER_COLLAPSED_WIDTH }),
        topMenuHeight: hasRenderableExtraMenus() ? splitTopBarHeight() : 0,
      }
    case NAVIGATOR_TYPE.BOTTOM:
      if (isPhone()) return dimensions({ bottom: shouldShowMenuIcons(currentStyling()) ? 50 : 32 })
      return dimensions({ bottom: isTablet() ? 36 : 56 })
    case NAVIGATOR_TYPE.LEFT:
      return dimensions({ left: LEFT_RAIL_WIDTH })
    case NAVIGATOR_TYPE.TOP:
      return dimensions({ top: isTablet() || isTV() ? 56 : 52 })
    case NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM:
      if (isTV()) return dimensions({ top: 56 })
      return { ...dimensions({ top: isTablet() ? 56 : 52 }), bottomMenuHeight: getSplitBottomPillHeight() }
    case NAVIGATOR_TYPE.DRAWER:
      return dimensions({ left: DRAWER_COLLAPSED_WIDTH })
    case NAVIGATOR_TYPE.TOP_LARGE:
      return dimensions({ top: 50 })
    case NAVIGATOR_TYPE.TOP_LEFT:
      return dimensions({ top: isTablet() ? 30 : isTV() ? 80 : 70 })
    default:
      return dimensions({})
  }
}

export const applyMenuDimensions = (navigatorType: string): void =>
  navigationStore.setState(getMenuDimensions(navigatorType))

const TOP_BAR = {
  itemHeight: { tv: 32, tablet: 26, browser: 25, phone: 46, other: 32 },
  itemPadding: { tv: 14, tablet: 10, browser: 14, phone: 16, other: 14 },
  rightIconSize: { tv: 18, tablet: 20, browser: 17, phone: 24, other: 20 },
  rightIconPadding: { tv: 5, tablet: 3, browser: 4, phone: 10, other: 4 },
  profileButtonSize: { tv: 28, tablet: 26, browser: 27, phone: 44, other: 30 },
  profileImageSize: { tv: 24, tablet: 22, browser: 23, phone: 44, other: 26 },
} as const

export function getTopBarMetrics(): Record<keyof typeof TOP_BAR, number> {
  const device = isTV() ? 'tv' : isTablet() ? 'tablet' : isBrowser() ? 'browser' : isPhone() ? 'phone' : 'other'
  const metrics = Object.entries(TOP_BAR).map(([name, sizes]) => [name, s(sizes[device])])
  return Object.fromEntries(metrics)
}

/** The height of a button's box in the bottom pill of the split layouts. */
export function getSplitPillButtonBoxHeight(): number {
  if (isWeb() && !isPhone()) return getTopBarMetrics().itemHeight
  const isFlat = (isWeb() || isTablet()) && getNavigatorDensity() === 'compact'
  return s(isFlat ? SPLIT_PILL.buttonHeight : SPLIT_PILL.stackedButtonHeight) + s(SPLIT_PILL.activeBoost)
}

function getSplitBottomPillHeight(): number {
  const border = getGlobalStyles().getPressable(currentStyling()?.components?.button?._id)?.borderWidth ?? 0
  return getSplitPillButtonBoxHeight() + 2 * s(SPLIT_PILL.padding) + 2 * border
}
