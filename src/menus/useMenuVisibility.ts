// Whether a navigator draws its menu.
import { useEffect, useEffectEvent, useState } from 'react'
import { isWebTV } from '../app/device/platform'
import { canShowMenu, isNavigatorRouteHidden } from '../app/routes/hiddenRoutes'
import type { Route } from '../app/routes/routeTree'
import { useUiStore } from '../app/stores/uiStore'

export function useMenuVisibility(
  route: Route,
  activeMenu: string | undefined,
  scrollToActiveMenu = () => {},
  isTyping = false,
) {
  // A trailer hides the menu of its own page only: under another entry it is back.
  const hideNavbar = useUiStore(state => state.hideNavbar)
  const [hidden, setHidden] = useState({ hideNavbar, under: activeMenu })
  if (hidden.hideNavbar !== hideNavbar) setHidden({ hideNavbar, under: activeMenu })
  const showMenu = !isTyping && !(hideNavbar && hidden.under === activeMenu) && canShowMenu(route.name)

  const scroll = useEffectEvent(scrollToActiveMenu)
  useEffect(() => {
    if (showMenu) scroll()
  }, [showMenu])

  return { showMenu, isWebTVHidden: isWebTV() && isNavigatorRouteHidden(route.name) }
}
