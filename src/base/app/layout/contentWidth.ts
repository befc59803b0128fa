// Widths that are available to the content of a page.

import { getContentInset, getMenuClearance, type ScreenCategory } from './contentInsets'
import { getRealWidth } from './sizes'

/** The width that the menus leave free, minus `extra`. */
export const getContentAreaWidth = (extra = 0): number => getRealWidth() - getMenuClearance() - extra

/** Like `getContentAreaWidth`, minus the insets on both sides. */
export const getContentWidth = (category: ScreenCategory): number => getContentAreaWidth(2 * getContentInset(category))
