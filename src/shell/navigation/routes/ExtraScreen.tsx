import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { DescriptorPage, useDescriptorScreen } from './DescriptorPage'

/** A page whose screen is chosen by the `extraType` of its route. */
export function ExtraScreen({ route }: { route: Route }) {
  const type = String(route.params?.extraType ?? '')
  const extraScreen = useAppStore(({ application }) => application.extrascreens?.find(screen => screen.type === type))
  const regularScreen = useDescriptorScreen(type)
  const screen = extraScreen ?? regularScreen
  return <DescriptorPage route={route} screen={screen} screenType={type} type={type} design={screen?.design} />
}
