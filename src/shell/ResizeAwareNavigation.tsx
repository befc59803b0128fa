import { useEffect, useLayoutEffect } from 'react'
import { getResolvedNavigatorType, useResolvedNavigatorType } from '../app/layout/useResolvedNavigatorType'
import { useNotificationIntent, useNotifications } from '../app/routes/notificationIntents'
import { deviceStore } from '../app/stores/deviceStore'
import { applyMenuDimensions } from '../menus/menuDimensions'
import { NavigationRoot } from '../navigation/NavigationRoot'

/** Pages read this room while they are drawn, most of them without following it: it comes before the drawing. */
const makeRoomForMenu = () =>
  deviceStore.subscribe(({ layoutEpoch }, before) => {
    if (layoutEpoch !== before.layoutEpoch) applyMenuDimensions(getResolvedNavigatorType())
  })

/** Navigation begins anew only when a tester has changed the descriptor. */
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType])
  useEffect(makeRoomForMenu, [])
  return <NavigationRoot key={bundleUpdateTS} />
}
