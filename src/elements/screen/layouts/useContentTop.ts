import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'

/** Televisions may cut off the edges of the image. */
const MIN_TOP = 27

/** Top of a page's content: below a menu at the top, or a little below the edge of the screen. */
export const useContentTop = (): number => Math.max(useNavigationClearance().top, s(MIN_TOP))
