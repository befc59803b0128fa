import type { Route } from '../app/routes/routeTree'
import { NavigatorExport } from '../navigation/NavigatorExport'
import { Drawer } from './drawer/Drawer'

/** The route "Navigator": the pages, and the menu over them. */
export const MenuNavigator = ({ route }: { route: Route }) =>
  route.state && <NavigatorExport state={route.state} Menu={Drawer} navigatorPosition="bottom" />
