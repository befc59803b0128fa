import { useLayoutEffect } from 'react'
import { getResolvedNavigatorType, useResolvedNavigatorType } from '../app/layout/useResolvedNavigatorType'
import { useTabletOrientationDriver } from '../app/layout/useTabletOrientationDriver'
import { useWindowDimensions } from '../app/layout/windowDimensions'
import { useNotificationIntent, useNotifications } from '../app/routes/notificationIntents'
import { useDeviceStore } from '../app/stores/deviceStore'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

// Pages read this room while they are drawn, most of them without following it.
const makeRoomForMenu = () => applyMenuDimensions(getResolvedNavigatorType())

// Keeps the room of the menus true when a window is resized, a phone unfolded or a tablet turned. Navigation begins anew
// only when a tester has changed the descriptor.
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver(makeRoomForMenu)
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const { drawnFor } = useWindowDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new layout has another scale
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType, layoutEpoch, drawnFor])
  return <NavigationRoot key={bundleUpdateTS} />
}
