import { getContentInset, getMenuClearance, type ScreenCategory } from './contentInsets'
import { getRealWidth } from './sizes'

/** The width beside the left menu, minus `extra`. */
export const getContentAreaWidth = (extra = 0): number => getRealWidth() - getMenuClearance() - extra

/** Like `getContentAreaWidth`, minus the insets on both sides. */
export const getContentWidth = (category: ScreenCategory): number => getContentAreaWidth(2 * getContentInset(category))
