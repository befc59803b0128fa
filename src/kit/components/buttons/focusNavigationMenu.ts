import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { menuOfRoute } from '../../../services/menus/routes'
import { setFocus } from '../../focus/focus'
import { nodeByFocusKey } from '../../focus/focusKeys'

/** Focuses the current page's entry in the menu, or else the menu or the page. */
export function focusNavigationMenu(): void {
  const route = getCurrentScreenNameByRef()
  if (!route) return
  const entry = `menuitem-${menuOfRoute(route)}`
  const key = [entry, 'side-menu', 'top-menu', 'menu-bottom', 'content-screen'].find(nodeByFocusKey)
  if (key) setFocus(key)
}
