// The category menu's measures in design units. Its room is kept while the menu's own code is on the way.
import { isBrowser, isPhone, isTV } from '../../app/device/platform'

export const NAVIGATION_MENU_TOP_GAP = 6
export const getMenuItemDesignHeight = (): number => (isTV() ? 33 : isBrowser() ? 30 : isPhone() ? 45 : 37)
export const getMenuItemGap = (): number => (isPhone() ? 5 : 6)
