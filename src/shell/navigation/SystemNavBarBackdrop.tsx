import { isPhone, isTablet } from '../../base/app/device/platform'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { isAudioPlayerRoute } from '../../base/app/routes/audioPlayerRoutes'
import { useFrontScreenName } from '../../base/app/routes/currentScreen'
import { isPlayerRoute } from '../../base/app/routes/routeNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { useUiStore } from '../../base/app/stores/uiStore'
import { View } from '../../kit/focus/primitives'

/** The background of the system's navigation bar on phones and tablets. */
export function SystemNavBarBackdrop() {
  const { bottom } = useSafeAreaInsets()
  const route = useFrontScreenName()
  const hasTrailer = useUiStore(state => state.hideNavbar)
  const isHidden = hasTrailer || (isPlayerRoute(route) && (isTablet() || !isAudioPlayerRoute(route)))
  const color = useAppStore(state => state.application.theme?.app?.devicebar_color)
  if (isHidden || bottom <= 0 || !color || !(isPhone() || isTablet())) return null
  return (
    <View
      pointerEvents="none"
      style={{ position: 'absolute', left: 0, right: 0, bottom: 0, height: bottom, backgroundColor: color }}
    />
  )
}
