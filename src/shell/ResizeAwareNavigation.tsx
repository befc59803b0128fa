import { useLayoutEffect } from 'react'
import { isBrowser } from '../app/device/platform'
import { useResolvedNavigatorType } from '../app/layout/useResolvedNavigatorType'
import { useTabletOrientationDriver } from '../app/layout/useTabletOrientationDriver'
import { useWindowDimensions } from '../app/layout/windowDimensions'
import { useNotificationIntent, useNotifications } from '../app/routes/notificationIntents'
import { useDeviceStore } from '../app/stores/deviceStore'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

// Keeps the room of the menus true when a window is resized or a tablet turned. Navigation begins anew only when a tester
// has changed the descriptor.
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver()
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const { resizeCount } = useWindowDimensions()
  // A phone's page is resized by its keyboard, and keeps its scale.
  const layout = isBrowser() ? resizeCount : layoutEpoch
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new layout has another scale
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType, layout])
  return <NavigationRoot key={bundleUpdateTS} />
}
