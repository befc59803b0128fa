import { getNavigatorFloatStyles, getNavigatorStyling } from '../../../base/app/layout/navigatorStyles'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { StyleRecord } from '../../../kit/focus/primitives'
import { hasCapsules, topBarColor, useBarSurface } from './barSurface'

/** The background and corners of a section in the top bar; undefined if the sections have none. */
export function useCapsuleStyle(splitBottomMode: boolean): StyleRecord | undefined {
  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const backgroundColor = topBarColor(styling)
  const surface = useBarSurface(backgroundColor)
  if (!hasCapsules(styling)) return undefined
  return {
    ...(splitBottomMode ? surface : { backgroundColor }),
    ...getNavigatorFloatStyles({ role: 'top' }).radiusStyle,
  }
}
