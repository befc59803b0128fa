// Renders the open pages, beginning with the choice of a language.
import { useEffect, useLayoutEffect, useState } from 'react'
import { isTV, isWeb } from '../../base/app/device/platform'
import { Event } from '../../base/app/event'
import { Navigation, startNavigation, useRouteTree } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { appStore } from '../../base/app/stores/appStore'
import { useNavigationStore } from '../../base/app/stores/navigationStore'
import { exitApp } from '../../base/host/exitApp'
import { addBackHandler } from '../../base/host/input/backKey'
import { View } from '../../kit/focus/primitives'
import { useAppBackground } from '../../kit/styles/branding'
import { PAGE_BACKGROUND_COLOR, usePageColors } from '../../kit/styles/pageColors'
import { MiniPlayerHost } from '../../pages/audio/mini/MiniPlayerHost'
import { DocumentTitle } from './DocumentTitle'
import { leavePage } from './leavePage'
import { Stack } from './Stack'
import { SystemNavBarBackdrop } from './SystemNavBarBackdrop'
import { useBrowserBack } from './useBrowserBack'

export function NavigationRoot() {
  // After a remount, the route tree first contains the old pages, which must not render again.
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
      {tree && !isTV() && <DocumentTitle />}
      <SystemNavBarBackdrop />
      <MiniPlayerHost />
    </View>
  )
}

// Handles the back key if nothing else has handled it.
function leavePageOrApp(): boolean {
  if (!leavePage() && !isWeb()) exitApp()
  return true
}
