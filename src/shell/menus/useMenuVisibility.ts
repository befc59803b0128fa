import { useEffect, useEffectEvent } from 'react'
import { isWebTV } from '../../base/app/device/platform'
import { canShowMenu, isNavigatorRouteHidden } from '../../base/app/routes/hiddenRoutes'
import type { Route } from '../../base/app/routes/routeTree'
import { useUiStore } from '../../base/app/stores/uiStore'

export function useMenuVisibility(route: Route, scrollToActiveMenu = () => {}, isTyping = false) {
  const hideNavbar = useUiStore(state => state.hideNavbar)
  const showMenu = !isTyping && !hideNavbar && canShowMenu(route.name)

  const scroll = useEffectEvent(scrollToActiveMenu)
  useEffect(() => {
    if (showMenu) scroll()
  }, [showMenu])

  return { showMenu, isWebTVHidden: isWebTV() && isNavigatorRouteHidden(route.name) }
}
