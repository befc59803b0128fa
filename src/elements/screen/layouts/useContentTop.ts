import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'

/** Keeps the content away from the upper edge of the image, which televisions may cut off. */
const MIN_TOP = 27

/** Top of a page's content: below a menu at the top, or a little below the edge of the screen. */
export const useContentTop = (): number => Math.max(useNavigationClearance().top, s(MIN_TOP))
