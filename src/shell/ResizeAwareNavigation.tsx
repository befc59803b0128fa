import { useLayoutEffect } from 'react'
import { getResolvedNavigatorType, useResolvedNavigatorType } from '../app/layout/useResolvedNavigatorType'
import { useTabletOrientationDriver } from '../app/layout/useTabletOrientationDriver'
import { useWindowDimensions } from '../app/layout/windowDimensions'
import { useNotificationIntent, useNotifications } from '../app/routes/notificationIntents'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

// Pages read this room while they are drawn, most of them without following it.
const makeRoomForMenu = () => applyMenuDimensions(getResolvedNavigatorType())

/**
 * Keeps the room of the menus true when a window is resized, a phone unfolded or a tablet turned. Navigation begins anew
 * only when a tester has changed the descriptor.
 */
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver(makeRoomForMenu)
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  const { drawnFor } = useWindowDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: another window has another scale. The driver sees to tablets
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType, drawnFor])
  return <NavigationRoot key={bundleUpdateTS} />
}
