// The first navigation root: one current route, no history. The route tree takes its place.
import { useEffect, useState } from 'react'
import { Event } from '../app/event'
import { type NavigationSteps, type Route, setNavigationContainer } from '../app/navigation'
import { ScreenNames } from '../app/screenNames'
import { appStore } from '../app/stores/appStore'
import { useNavigationStore } from '../app/stores/navigationStore'
import { View } from '../focus/primitives'
import { NoInternet } from './NoInternet'
import { RoutePage } from './RoutePage'

export function NavigationRoot() {
  const [route, setRoute] = useState<Route>({ name: ScreenNames.Language })
  const navigatorType = useNavigationStore(state => state.navigatorType)

  useEffect(() => {
    setNavigationContainer(oneRouteContainer(route, setRoute))
    appStore.setState({ isNavigationReady: true })
    return () => setNavigationContainer(undefined)
  }, [])
  useEffect(() => void Event.emit('routeChange', { route: route.name }), [route.name])

  return (
    <View
      testID="navigation_base_view_container"
      dataSet={{ navigator: navigatorType }}
      style={{ flex: 1, backgroundColor: '#000000' }}
    >
      {route.name === ScreenNames.NoInternet ? <NoInternet /> : <RoutePage name={route.name} />}
    </View>
  )
}

function oneRouteContainer(current: Route, show: (route: Route) => void): NavigationSteps {
  const open = (route: Route) => {
    current = route
    show(route)
  }
  const openByName = (name: string, params?: Route['params']) => open({ name, params })
  return {
    navigate: openByName,
    push: openByName,
    replace: openByName,
    reset: ({ index = 0, routes }) => routes[index] && open(routes[index]),
    goBack: () => {},
    goHome: () => openByName(ScreenNames.Home),
    getCurrentRoute: () => current,
  }
}
