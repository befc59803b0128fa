// Where a viewer goes on from a page that has nothing to show: to the page's entry in the menu.

import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { setFocus } from '../../focus/focus'
import { nodeByFocusKey } from '../../focus/focusKeys'
import { menuOfRoute } from '../../menus/service/menuRoutes'

/** Focuses the menu entry of the current page, or what comes nearest to it: not every page has one. */
export function focusMenuEntry(): void {
  const route = getCurrentScreenNameByRef()
  if (!route) return
  const entry = `menuitem-${menuOfRoute(route)}`
  const key = [entry, 'side-menu', 'top-menu', 'menu-bottom', 'content-screen'].find(nodeByFocusKey)
  if (key) setFocus(key)
}
