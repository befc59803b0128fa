import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'

/** Televisions may cut off the outermost lines of the picture. */
const EDGE = 27

/** Where a page's content begins: below the menu, or else a little below the edge. */
export const useContentTop = (): number => Math.max(useNavigationClearance().top, s(EDGE))
