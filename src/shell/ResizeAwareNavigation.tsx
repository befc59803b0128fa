import { useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import { isPWA, isPWATablet } from '../app/device/platform'
import { useTabletOrientationDriver } from '../app/layout/useTabletOrientationDriver'
import { useWindowDimensions } from '../app/layout/windowDimensions'
import { Navigation } from '../app/routes/navigation'
import { useNotificationIntent } from '../app/routes/notificationIntents'
import { PLAYER_ROUTES } from '../app/routes/routeNames'
import { useDeviceStore } from '../app/stores/deviceStore'
import { useNavigationStore } from '../app/stores/navigationStore'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

const players: readonly (string | undefined)[] = PLAYER_ROUTES
const isPlayerInFront = () => players.includes(Navigation.getCurrentRoute()?.name)

// Builds navigation anew when a browser window has got another size, but never under a player, and when a tester has
// changed the descriptor.
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver()
  useNotificationIntent()
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const navigatorType = useNavigationStore(state => state.navigatorType)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new layout has another scale
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType, layoutEpoch])
  const { resizeCount } = useWindowDimensions()
  const answeredResizes = useRef(resizeCount)
  if (!useSyncExternalStore(Navigation.subscribe, isPlayerInFront)) answeredResizes.current = resizeCount

  const key = isPWA() || isPWATablet() ? bundleUpdateTS : `${bundleUpdateTS}_${answeredResizes.current}`
  return <NavigationRoot key={key} />
}
