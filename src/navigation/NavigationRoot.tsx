// The root of the navigation. It renders all open pages, and starts with the choice of a language.
import { useEffect, useLayoutEffect, useState } from 'react'
import { isTV, isWeb } from '../app/device/platform'
import { Event } from '../app/event'
import { Navigation, startNavigation, useRouteTree } from '../app/routes/navigation'
import { ScreenNames } from '../app/routes/screenNames'
import { appStore } from '../app/stores/appStore'
import { useNavigationStore } from '../app/stores/navigationStore'
import { MiniPlayerHost } from '../audio/mini/MiniPlayerHost'
import { View } from '../focus/primitives'
import { exitApp } from '../host/exitApp'
import { addBackHandler } from '../host/input/backKey'
import { useAppBackground } from '../styles/branding'
import { PAGE_BACKGROUND_COLOR, usePageColors } from '../styles/pageColors'
import { leavePage } from './leavePage'
import { PageTitle } from './PageTitle'
import { Stack } from './Stack'
import { SystemNavBarBackdrop } from './SystemNavBarBackdrop'
import { useBrowserBack } from './useBrowserBack'

export function NavigationRoot() {
  // After a remount, for example for a changed descriptor, the route tree first contains the old pages. They must not
  // render again.
  const [isStarted, setStarted] = useState(false)
  const openPages = useRouteTree()
  const tree = isStarted ? openPages : undefined
  const navigatorType = useNavigationStore(state => state.navigatorType)

  useLayoutEffect(() => {
    setStarted(true)
    return startNavigation(ScreenNames.Language)
  }, [])
  useEffect(() => appStore.setState({ isNavigationReady: true }), [])

  useEffect(() => addBackHandler(leavePageOrApp, 'shell').remove, [])
  useBrowserBack()

  const colors = usePageColors(useAppBackground())
  const routeName = tree && Navigation.getCurrentRoute()?.name
  useEffect(() => {
    if (routeName !== undefined) Event.emit('routeChange', { route: routeName })
  }, [routeName])

  return (
    <View
      testID="navigation_base_view_container"
      dataSet={{ navigator: navigatorType }}
      style={[{ flex: 1, backgroundColor: PAGE_BACKGROUND_COLOR }, colors]}
    >
      {tree && <Stack state={tree} />}
      {tree && !isTV() && <PageTitle />}
      <SystemNavBarBackdrop />
      <MiniPlayerHost />
    </View>
  )
}

// Handles the back key if no page has handled it.
function leavePageOrApp(): boolean {
  if (!leavePage() && !isWeb()) exitApp()
  return true
}
