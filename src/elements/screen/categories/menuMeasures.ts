// Sizes of the category menu, in design units.
import { isBrowser, isPhone, isTV } from '../../../base/app/device/platform'

export const NAVIGATION_MENU_TOP_GAP = 6
export const getMenuItemDesignHeight = (): number => (isTV() ? 33 : isBrowser() ? 30 : isPhone() ? 45 : 37)
export const getMenuItemGap = (): number => (isPhone() ? 5 : 6)
