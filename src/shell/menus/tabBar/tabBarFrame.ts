import { TOP_TABS_GAP } from '../../../base/app/layout/navigationClearance'
import type { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import type { StyleRecord } from '../../../kit/focus/primitives'

type Float = Pick<ReturnType<typeof getNavigatorFloatStyles>, 'margins' | 'isFloated'>

/**
 * `inset` is the height that the system covers at the screen's edge: an attached bar extends into that area, a floating
 * one keeps clear of it.
 */
export function tabBarFrame(role: 'top' | 'bottom', { margins, isFloated }: Float, inset: number): StyleRecord {
  const [outerInset, innerInset] = isFloated ? [inset, 0] : [0, inset]
  return {
    position: 'absolute',
    left: margins.left,
    right: margins.right,
    overflow: isFloated ? 'hidden' : 'visible',
    ...(role === 'top'
      ? { top: margins.top + outerInset, paddingTop: TOP_TABS_GAP + innerInset }
      : { bottom: margins.bottom + outerInset, paddingBottom: innerInset }),
  }
}
