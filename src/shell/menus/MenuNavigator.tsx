import { isPhone, isTablet } from '../../base/app/device/platform'
import { useResolvedNavigatorType } from '../../base/app/layout/useResolvedNavigatorType'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import type { Route } from '../../base/app/routes/routeTree'
import { NavigatorExport } from '../navigation/NavigatorExport'
import { Drawer } from './drawer/Drawer'
import { menuLayoutOf } from './layout'

// The drawer isn't loaded separately, because it is the default menu of televisions.
const MENUS = {
  drawer: Drawer,
  leftMenu: lazyComponent(() => import('./leftMenu/LeftMenu'), 'LeftMenu'),
  tabBar: lazyComponent(() => import('./tabBar/MyTabBar'), 'MyTabBar'),
  topMenu: lazyComponent(() => import('./topMenu/TopMenu'), 'TopMenu'),
  topLeftMenu: lazyComponent(() => import('./topLeftMenu/TopLeftMenu'), 'TopLeftMenu'),
  splitBars: lazyComponent(() => import('./pill/SplitTopBottomBars'), 'SplitTopBottomBars'),
}

const menuOf = (type: string) => MENUS[menuLayoutOf(type, { isPhone: isPhone(), isTablet: isTablet() })]

export function preloadMenu(type: string): void {
  const Menu = menuOf(type)
  if ('preload' in Menu) Menu.preload()
}

/** The component of the route "Navigator": the pages, and the menu around them. */
export function MenuNavigator({ route }: { route: Route }) {
  const Menu = menuOf(useResolvedNavigatorType())
  return route.state && <NavigatorExport state={route.state} Menu={Menu} />
}
