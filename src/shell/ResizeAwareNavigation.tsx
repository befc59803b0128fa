import { useLayoutEffect, useState } from 'react'
import { DrawnForContext, useDrawnFor } from '../app/layout/drawnFor'
import { Provide } from '../app/layout/heldContext'
import { getResolvedNavigatorType, useResolvedNavigatorType } from '../app/layout/useResolvedNavigatorType'
import { useTabletOrientationDriver } from '../app/layout/useTabletOrientationDriver'
import { useNotificationIntent, useNotifications } from '../app/routes/notificationIntents'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

// Pages read this room while they are drawn, most of them without following it.
const makeRoomForMenu = () => applyMenuDimensions(getResolvedNavigatorType())

/**
 * Keeps the room of the menus true when a window is resized, a phone unfolded or a tablet turned, and draws the pages for
 * their new size once it is. Navigation begins anew only when a tester has changed the descriptor.
 */
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver(makeRoomForMenu)
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  const newest = useDrawnFor()
  const [drawnFor, setDrawnFor] = useState(newest)
  useLayoutEffect(() => {
    applyMenuDimensions(navigatorType)
    setDrawnFor(newest)
  }, [navigatorType, newest])
  return (
    <Provide of={DrawnForContext} value={drawnFor}>
      <NavigationRoot key={bundleUpdateTS} />
    </Provide>
  )
}
