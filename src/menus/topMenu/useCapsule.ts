import { getNavigatorFloatStyles, getNavigatorStyling } from '../../app/layout/navigatorStyles'
import { useAppStore } from '../../app/stores/appStore'
import type { StyleRecord } from '../../focus/primitives'
import { hasCapsules, topColorOf, useBarSurface } from './barSurface'

/** The ground and corners of a part of the top bar; none where the bar has one ground for all. */
export function useCapsule(splitBottomMode: boolean): StyleRecord | undefined {
  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const backgroundColor = topColorOf(styling)
  const surface = useBarSurface(backgroundColor)
  if (!hasCapsules(styling)) return undefined
  return {
    ...(splitBottomMode ? surface : { backgroundColor }),
    ...getNavigatorFloatStyles({ role: 'top' }).radiusStyle,
  }
}
