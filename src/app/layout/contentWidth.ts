// How wide the content of a screen may be.

import { getContentInset, getMenuClearance, type ScreenCategory } from './contentInsets'
import { getRealWidth } from './sizes'

/** What the menus leave, less an extra width. */
export const getContentAreaWidth = (extra = 0): number => getRealWidth() - getMenuClearance() - extra

/** The same, less the insets of both sides. */
export const getContentWidth = (category: ScreenCategory): number => getContentAreaWidth(2 * getContentInset(category))
