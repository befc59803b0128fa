import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { DescriptorPage, useDescriptorScreen } from './DescriptorPage'

/** A screen that the operator has made up. Its own type goes with the route. */
export function ExtraScreen({ route }: { route: Route }) {
  const type = String(route.params?.extraType ?? '')
  const extraScreen = useAppStore(({ application }) => application.extrascreens?.find(screen => screen.type === type))
  const regularScreen = useDescriptorScreen(type)
  const screen = extraScreen ?? regularScreen
  return <DescriptorPage route={route} screen={screen} type={type} design={screen?.design} />
}
