import type { Route } from '../app/routes/routeTree'
import { NavigatorExport } from '../navigation/NavigatorExport'
import { SideMenu } from './SideMenu'

/** The route "Navigator": the menu, and the pages beside it. */
export const MenuNavigator = ({ route }: { route: Route }) =>
  route.state && <NavigatorExport state={route.state} Menu={SideMenu} containerStyle={{ flexDirection: 'row' }} />
