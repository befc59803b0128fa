import { TOP_TABS_GAP } from '../../app/layout/navigationClearance'
import type { getNavigatorFloatStyles } from '../../app/layout/navigatorStyles'
import type { StyleRecord } from '../../focus/primitives'

type Float = Pick<ReturnType<typeof getNavigatorFloatStyles>, 'margins' | 'isFloated'>

/**
 * Where the bar stands. `inset` is what the system covers of its edge: an attached bar reaches under that, a floating
 * one keeps away from it.
 */
export function tabBarFrame(role: 'top' | 'bottom', { margins, isFloated }: Float, inset: number): StyleRecord {
  const [outside, inside] = isFloated ? [inset, 0] : [0, inset]
  return {
    position: 'absolute',
    left: margins.left,
    right: margins.right,
    overflow: isFloated ? 'hidden' : 'visible',
    ...(role === 'top'
      ? { top: margins.top + outside, paddingTop: TOP_TABS_GAP + inside }
      : { bottom: margins.bottom + outside, paddingBottom: inside }),
  }
}
