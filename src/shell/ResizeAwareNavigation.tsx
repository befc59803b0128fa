import { useEffect, useLayoutEffect } from 'react'
import { getResolvedNavigatorType, useResolvedNavigatorType } from '../base/app/layout/useResolvedNavigatorType'
import { useNotificationIntent, useNotifications } from '../base/app/routes/notificationIntents'
import { deviceStore } from '../base/app/stores/deviceStore'
import { applyMenuDimensions } from './menus/dimensions'
import { NavigationRoot } from './navigation/NavigationRoot'

/** Updates the menu's dimensions before pages re-render for a new window size. */
const updateMenuDimensionsOnResize = () =>
  deviceStore.subscribe(({ layoutEpoch }, before) => {
    if (layoutEpoch !== before.layoutEpoch) applyMenuDimensions(getResolvedNavigatorType())
  })

/** A new `bundleUpdateTS` remounts the navigation. */
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useNotifications()
  useNotificationIntent()
  const navigatorType = useResolvedNavigatorType()
  useLayoutEffect(() => applyMenuDimensions(navigatorType), [navigatorType])
  useEffect(updateMenuDimensionsOnResize, [])
  return <NavigationRoot key={bundleUpdateTS} />
}
